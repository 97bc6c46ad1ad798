import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import type { LoginRecord } from '@/store/types';
import { showSuccessMessage } from '@/utils/flashMessages';
import { markSignedIn, ownLogin, showUser, tellPhoneVersion, type SignedInUser } from '../kit/signInSteps';

/** Signs in somebody whose code was right, once the content API has heard of them. */
export function signInVerifiedUser(user: SignedInUser): LoginRecord {
  const login = ownLogin(user, user.cellNumber);
  showUser(login);
  store.dispatch(setSyncSubscriptionScreen(true));
  markSignedIn(login);
  showSuccessMessage('Verified Successfully.');
  tellPhoneVersion();
  return login;
}
