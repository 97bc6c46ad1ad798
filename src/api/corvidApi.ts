import { contentEndpoints } from './contentEndpoints';
import { mobileLoginViaOtpDummy, mobileLoginViaPasswordDummy } from './purchasedAccountSignIn';

/** The content API as screens call it. An operation resolves also when the call fails: then it has no `data`. */
export const corvidApi = {
  ...contentEndpoints,
  mobileLoginViaOtpDummy,
  mobileLoginViaPasswordDummy,
};
