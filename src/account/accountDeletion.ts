import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { bodyInShape, orNone, plainRequest, WAIT_FOR_MONEY } from '@/api/plainRequest';
import { deletionProductInfo, deletionReason } from '@/constants/records';
import { listOf, record } from '@/constants/shapes';
import { storeFeedBackList, storeProductInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { accountHeaders } from './accountHeaders';
import { storedUserInfo } from './currentUser';

/** What ends with the account. */
export const productInfo = async () =>
  plainRequest.get<Record<string, unknown>>(constUrls.productInfo, {
    headers: await accountHeaders(),
  });

/** The reasons offered for leaving. */
export const feedbackInfo = async () =>
  plainRequest.get<Record<string, unknown>>(constUrls.feedbackInfo, {
    headers: await accountHeaders(),
    params: { type: 'DELETE_ACCOUNT' },
  });

/** Has the code sent that confirms the deletion of the account. */
export async function deleteAccountFromOtp() {
  const user = storedUserInfo();
  const body = {
    mobile: user.userNumber,
    email: user.userEmail,
    otpFor: 'DELETE_ACCOUNT',
    referrer: authStorage.REFERRER,
  };
  return plainRequest.post<Record<string, unknown>>(constUrls.deleteAccountOtp, body, {
    headers: await accountHeaders(),
    anyBody: true,
  });
}

/** Deletes the account when the code is right. */
export const verifyDeleteAccountOtp = async (otp: string, feedback: unknown) =>
  plainRequest.post<Record<string, unknown>>(
    constUrls.verifyDeleteFromOtp,
    { otp, feedback },
    { headers: await accountHeaders(), anyBody: true, timeout: WAIT_FOR_MONEY },
  );

const reasonsAnswer = record({ data: listOf(deletionReason) });
const productsAnswer = record({ data: deletionProductInfo });

/** Brings what the pages of account deletion show. Open them only when this has worked. */
export async function loadDeletionInfo(): Promise<void> {
  const { data: feedBackList = [] } = bodyInShape(reasonsAnswer, await feedbackInfo());
  store.dispatch(storeFeedBackList({ feedBackList }));
  const { data: productList = {} } = bodyInShape(productsAnswer, await orNone(productInfo()));
  store.dispatch(storeProductInfo({ productList }));
}
