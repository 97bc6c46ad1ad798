import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { parseBody, emptyIfNotFound, httpRequest, LONG_TIMEOUT } from '@/api/httpRequest';
import { deletionProductInfoRecord, deletionReasonRecord } from '@/constants/records';
import { listOf, record } from '@/constants/shapes';
import { storeFeedBackList, storeProductInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { getAccountHeaders } from './accountHeaders';
import { getStoredUserInfo } from './currentUser';

/** Fetches what the user would lose by deleting their account. */
export const productInfo = async () =>
  httpRequest.get<Record<string, unknown>>(constUrls.productInfo, {
    headers: await getAccountHeaders(),
  });

/** Fetches the list of reasons for deleting an account. */
export const feedbackInfo = async () =>
  httpRequest.get<Record<string, unknown>>(constUrls.feedbackInfo, {
    headers: await getAccountHeaders(),
    params: { type: 'DELETE_ACCOUNT' },
  });

/** Sends the user the code that confirms the deletion. */
export async function deleteAccountFromOtp() {
  const user = getStoredUserInfo();
  const body = {
    mobile: user.userNumber,
    email: user.userEmail,
    otpFor: 'DELETE_ACCOUNT',
    referrer: authStorage.REFERRER,
  };
  return httpRequest.post<Record<string, unknown>>(constUrls.deleteAccountOtp, body, {
    headers: await getAccountHeaders(),
    isContentOptional: true,
  });
}

/** Deletes the account if the code is correct. This may take longer than the default timeout. */
export const verifyDeleteAccountOtp = async (otp: string, feedback: unknown) =>
  httpRequest.post<Record<string, unknown>>(
    constUrls.verifyDeleteFromOtp,
    { otp, feedback },
    { headers: await getAccountHeaders(), isContentOptional: true, timeout: LONG_TIMEOUT },
  );

const reasonsResponse = record({ data: listOf(deletionReasonRecord) });
const productsResponse = record({ data: deletionProductInfoRecord });

/** Loads the data for the account deletion pages. Open them only if this succeeds. */
export async function loadDeletionInfo(): Promise<void> {
  const { data: feedBackList = [] } = parseBody(reasonsResponse, await feedbackInfo());
  store.dispatch(storeFeedBackList({ feedBackList }));
  const { data: productList = {} } = parseBody(productsResponse, await emptyIfNotFound(productInfo()));
  store.dispatch(storeProductInfo({ productList }));
}
