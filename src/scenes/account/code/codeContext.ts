import { isFreePack } from '@/account/plans/isFreePack';
import type { AppNavigation } from '@/utils/appNavigation';
import type { OneTimeCodeParams } from '@/constants/pageParams';
import { platformName } from '@/platform/platformName';
import { authStorage } from '@/api/authStorage';
import { getSsoIdentity, withCountryCode } from '../shared/phoneNumbers';

const { OTP_FOR, REFERRER, SOURCE_TYPE } = authStorage;

export type CodeFlow = 'REGISTER' | 'FORGOT_PASSWORD';

/** Everything that decides what happens after the user has entered a correct code. */
export type CodeContext = OneTimeCodeParams & {
  flow: CodeFlow;
  navigation: AppNavigation;
  /** Whether the buyer left the checkbox for WhatsApp alerts ticked. */
  wantsAlerts: boolean;
};

type CodeFlowParams = OneTimeCodeParams & { flow: CodeFlow };

const CODE_PURPOSES = [
  ['deleteAccount', ({ fromDeleteAccount }) => fromDeleteAccount],
  ['signIn', ({ isSubscriptionFlow, registered }) => isSubscriptionFlow && registered],
  ['signOutOtherDevice', ({ isManageDevices }) => isManageDevices],
  ['register', ({ flow }) => flow === 'REGISTER'],
  ['forgotPassword', () => true],
] as const satisfies readonly (readonly [string, (params: CodeFlowParams) => boolean | undefined])[];

/** The first purpose that matches wins. */
export const getCodePurpose = (params: CodeFlowParams) =>
  CODE_PURPOSES.find(([, matches]) => matches(params))![0];

/** Whether the user is buying a plan, rather than subscribing to WhatsApp alerts. */
export const isBuying = ({ source, navigatedFrom }: OneTimeCodeParams): boolean =>
  source === 'PersonalDetails' && navigatedFrom !== 'EnterNoPage';

export const wantsFreePack = ({ plansData }: OneTimeCodeParams): boolean =>
  !!plansData && isFreePack(plansData);

/**
 * Returns the `otpFor` value for requesting another code. To resend a deletion code, call `sendDeletionCode` instead.
 */
export function getOtpRequestType(params: CodeFlowParams): string {
  const purpose = getCodePurpose(params);
  if (purpose === 'signIn' || purpose === 'signOutOtherDevice') return OTP_FOR.LOGIN;
  return params.flow === 'REGISTER' ? OTP_FOR.SIGNUP : OTP_FOR.FORGOT_PASSWORD;
}

/** If there is no name, returns "sso" for a mobile number, or the part of an email address before the "@". */
const getFullName = ({ fullname, isMobile, emailOrPhone = '' }: OneTimeCodeParams) =>
  isMobile ? fullname || 'sso' : (fullname ?? emailOrPhone.split('@')[0]);

const createCommonFields = (otp: string) => ({
  newsletterConsent: true,
  os: platformName(),
  otp,
  referrer: REFERRER,
  source: SOURCE_TYPE.SELF,
  type: 'app',
});

export const getRecipientIdentity = ({ emailOrPhone = '', isMobile = false }: OneTimeCodeParams) =>
  getSsoIdentity(emailOrPhone, isMobile);

export const createRegistrationBody = (params: OneTimeCodeParams, otp: string) => ({
  ...createCommonFields(otp),
  name: getFullName(params),
  email_id: params.email ?? null,
  ...getRecipientIdentity(params),
});

export const createSignInBody = (params: OneTimeCodeParams, otp: string) => ({
  ...createCommonFields(otp),
  full_name: getFullName(params),
  email_id: params.email ?? null,
  cellNumber: withCountryCode(params.emailOrPhone ?? ''),
  register: false,
  isMergeable: params.isMergeable ?? false,
});

export function createDeviceSignOutBody(params: OneTimeCodeParams, otp: string) {
  const { email_id: _omitted, ...body } = createSignInBody(params, otp);
  // The server expects `register: true` here, although the user already has an account.
  return { ...body, register: true };
}
