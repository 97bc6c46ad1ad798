import { constUrls } from '@/api/constUrls';
import { plainRequest, refusalStatus, PAYMENT_TIMEOUT } from '@/api/plainRequest';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { accountHeaders } from '../accountHeaders';
import { isGuestAccount, storedUserInfo } from '../currentUser';
import type { ReportResult } from './purchaseOutcome';
import { isAppStorePayment, type Payment } from './purchaseState';
import { becomeGuest } from './checkouts';

const REPORT_URLS = {
  gateway: constUrls.subscribeplancallback,
  appStore: constUrls.applepaysubscribe,
  appStoreUpgrade: constUrls.upgradePlanApple,
};

/** With one of these, the server will never accept the payment. After other errors, it may accept it next time. */
const REFUSALS = [402, 422];
/** With one of these, the server may never accept it, or the gateway may not have captured the payment yet. */
const UNCERTAIN_REFUSALS = [400, 409];

function resultFromError(error: unknown, payment: Payment): ReportResult {
  const status = refusalStatus(error) ?? 0;
  if (REFUSALS.includes(status)) return 'refused';
  if (!UNCERTAIN_REFUSALS.includes(status)) return undefined;
  // When the App Store issues a receipt, it already has the money.
  return isAppStorePayment(payment) ? 'refused' : 'uncertain';
}

async function sendReceipt(payment: Payment, receipt: Payment['receipt']): Promise<ReportResult> {
  const { reportTo, clientId } = payment;
  try {
    await plainRequest.post(REPORT_URLS[reportTo], receipt, {
      headers: await accountHeaders(clientId),
      timeout: PAYMENT_TIMEOUT,
      anyBody: true,
    });
    return 'accepted';
  } catch (error) {
    return resultFromError(error, payment);
  }
}

/** Reports a payment to the server. `wantsNewReceipt` replaces an App Store receipt that the server has refused. */
export async function reportPayment(payment: Payment, wantsNewReceipt: boolean): Promise<ReportResult> {
  const { id, receipt, isGuests } = payment;
  // A coupon has covered the full price, so the server has accepted the payment with the order.
  if (receipt && Object.keys(receipt).length === 0) return 'accepted';
  if (!receipt || !isAppStorePayment(payment) || receipt.receipt_data)
    return receipt && sendReceipt(payment, receipt);
  const receipt_data = await appStorePurchase.receipt(id, wantsNewReceipt);
  if (isGuests && isGuestAccount()) saveReceiptWithGuest(receipt_data);
  return sendReceipt(payment, { ...receipt, receipt_data });
}

function saveReceiptWithGuest(receiptData: string): void {
  const { userId: clientId, userName: name, userEmail: email } = storedUserInfo();
  becomeGuest({ clientId, name, email }, receiptData);
}
