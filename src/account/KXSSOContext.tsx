import { createContext, useCallback, useContext, useMemo, useReducer, type ReactNode } from 'react';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { actions } from '@/context-store/actions';

type SsoState = {
  /** Whether the account pages show a loader. Each flow shows it at the start, and hides it at the end. */
  loading: boolean;
  /** The page to open when the user closes the sign-in pages. If it's empty, the close button goes back instead. */
  navigateTo?: string;
};
type SsoAction = { type: string; payload?: unknown };

const FLOWS =
  'SIGN_IN_OR_REGISTER|SSO_SIGNIN|FORGOT_PASSWORD|SSO_LOGOUT|GENERATE_OTP|VERIFY_OTP|OTP_VERIFICATION|CREATE_PASSWORD|RESET_PASSWORD';
const FLOW_ACTION = new RegExp(`^(INITIATE|ON_SUCCESS|ON_FAILURE)_(${FLOWS})$`);

function ssoReducer(state: SsoState, { type, payload }: SsoAction): SsoState {
  if (type === actions.NAVIGATE_TO) return { ...state, navigateTo: payload as string | undefined };
  const step = FLOW_ACTION.exec(type)?.[1];
  return step ? { ...state, loading: step === 'INITIATE' } : state;
}

const staticContext = { api: ssoApi, credentials: authStorage, actions };

type KXSSO = typeof staticContext & {
  ssoStore: SsoState;
  ssoActionDispatch(type: string, payload?: unknown): void;
};

export const KXSSOContext = createContext({} as KXSSO);

export const useKXSSO = () => useContext(KXSSOContext);

export function KXSSOProvider({ children }: { children: ReactNode }) {
  const [ssoStore, dispatch] = useReducer(ssoReducer, { loading: false, navigateTo: '' });
  const ssoActionDispatch = useCallback(
    (type: string, payload?: unknown) => dispatch({ type, payload }),
    [dispatch],
  );
  const value = useMemo(
    () => ({ ...staticContext, ssoStore, ssoActionDispatch }),
    [ssoStore, ssoActionDispatch],
  );
  return <KXSSOContext value={value}>{children}</KXSSOContext>;
}
