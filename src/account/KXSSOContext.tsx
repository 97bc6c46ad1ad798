import { createContext, useCallback, useContext, useMemo, useReducer, type ReactNode } from 'react';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { actions } from '@/context-store/actions';

type SsoStore = {
  /** Some request of a sign-in flow is running. Whichever flow ends first clears it. */
  loading: boolean;
  /** The page to which the sign-in flow leads when it ends. */
  navigateTo?: string;
};
type SsoAction = { type: string; payload?: unknown };

const STARTS: string[] = [
  actions.INITIATE_SIGN_IN_OR_REGISTER,
  actions.INITIATE_SSO_SIGNIN,
  actions.INITIATE_FORGOT_PASSWORD,
  actions.INITIATE_SSO_LOGOUT,
  actions.INITIATE_GENERATE_OTP,
  actions.INITIATE_VERIFY_OTP,
  actions.INITIATE_CREATE_PASSWORD,
  actions.INITIATE_RESET_PASSWORD,
];
const ENDS: string[] = [
  actions.ON_SUCCESS_SIGN_IN_OR_REGISTER,
  actions.ON_FAILURE_SIGN_IN_OR_REGISTER,
  actions.ON_SUCCESS_SSO_SIGNIN,
  actions.ON_FAILURE_SSO_SIGNIN,
  actions.ON_SUCCESS_FORGOT_PASSWORD,
  actions.ON_FAILURE_FORGOT_PASSWORD,
  actions.ON_SUCCESS_SSO_LOGOUT,
  actions.ON_FAILURE_SSO_LOGOUT,
  actions.ON_SUCCESS_GENERATE_OTP,
  actions.ON_FAILURE_GENERATE_OTP,
  actions.ON_SUCCESS_OTP_VERIFICATION,
  actions.ON_FAILURE_OTP_VERIFICATION,
  actions.ON_SUCCESS_CREATE_PASSWORD,
  actions.ON_FAILURE_CREATE_PASSWORD,
  actions.ON_SUCCESS_RESET_PASSWORD,
  actions.ON_FAILURE_RESET_PASSWORD,
];

function ssoReducer(state: SsoStore, { type, payload }: SsoAction): SsoStore {
  if (STARTS.includes(type)) return { ...state, loading: true };
  if (ENDS.includes(type)) return { ...state, loading: false };
  if (type === actions.NAVIGATE_TO) return { ...state, navigateTo: payload as string | undefined };
  return state;
}

const shared = { api: ssoApi, credentials: authStorage, actions };

type KXSSO = typeof shared & {
  ssoStore: SsoStore;
  ssoActionDispatch(type: string, payload?: unknown): void;
};

export const KXSSOContext = createContext({} as KXSSO);

/** The sign-on service, and how far the sign-in flow that uses it has come. */
export const useKXSSO = () => useContext(KXSSOContext);

export function KXSSOProvider({ children }: { children: ReactNode }) {
  const [ssoStore, dispatch] = useReducer(ssoReducer, { loading: false, navigateTo: '' });
  const ssoActionDispatch = useCallback(
    (type: string, payload?: unknown) => dispatch({ type, payload }),
    [dispatch],
  );
  const value = useMemo(() => ({ ...shared, ssoStore, ssoActionDispatch }), [ssoStore, ssoActionDispatch]);
  return <KXSSOContext value={value}>{children}</KXSSOContext>;
}
