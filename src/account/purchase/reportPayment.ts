import { constUrls } from '@/api/constUrls';
import { plainRequest, refusalStatus, PAYMENT_TIMEOUT } from '@/api/plainRequest';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { accountHeaders } from '../accountHeaders';
import { isGuestAccount, storedUserInfo } from '../currentUser';
import type { ReportAnswer } from './purchaseEnd';
import { isAppStorePayment, type Payment } from './purchaseState';
import { becomeGuest } from './checkouts';

const REPORTS = {
  gateway: constUrls.subscribeplancallback,
  appStore: constUrls.applepaysubscribe,
  appStoreUpgrade: constUrls.upgradePlanApple,
};

/** The server will never accept the payment. After other errors, it may accept it next time. */
const REFUSALS = [402, 422];
/** The same, or the gateway hasn't captured the payment yet. */
const UNCERTAIN_REFUSALS = [400, 409];

function answerFromError(error: unknown, payment: Payment): ReportAnswer {
  const status = refusalStatus(error) ?? 0;
  if (REFUSALS.includes(status)) return 'refused';
  if (!UNCERTAIN_REFUSALS.includes(status)) return undefined;
  // When the App Store issues a receipt, it already has the money.
  return isAppStorePayment(payment) ? 'refused' : 'doubted';
}

async function send(payment: Payment, receipt: Payment['receipt']): Promise<ReportAnswer> {
  const { reportTo, clientId } = payment;
  try {
    await plainRequest.post(REPORTS[reportTo], receipt, {
      headers: await accountHeaders(clientId),
      timeout: PAYMENT_TIMEOUT,
      anyBody: true,
    });
    return 'accepted';
  } catch (error) {
    return answerFromError(error, payment);
  }
}

/** Reports a payment to the server. `wantsNewReceipt` replaces an App Store receipt that the server has refused. */
export async function reportPayment(payment: Payment, wantsNewReceipt: boolean): Promise<ReportAnswer> {
  const { id, receipt, isGuests } = payment;
  // A coupon has covered the full price, and the server accepted that with the order.
  if (receipt && Object.keys(receipt).length === 0) return 'accepted';
  if (!receipt || !isAppStorePayment(payment) || receipt.receipt_data)
    return receipt && send(payment, receipt);
  const receipt_data = await appStorePurchase.receipt(id, wantsNewReceipt);
  if (isGuests && isGuestAccount()) keepReceiptWithGuest(receipt_data);
  return send(payment, { ...receipt, receipt_data });
}

function keepReceiptWithGuest(receiptData: string): void {
  const { userId: clientId, userName: name, userEmail: email } = storedUserInfo();
  becomeGuest({ clientId, name, email }, receiptData);
}
