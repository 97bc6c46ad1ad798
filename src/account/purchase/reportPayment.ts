import { constUrls } from '@/api/constUrls';
import { plainRequest, refusalStatus, WAIT_FOR_MONEY } from '@/api/plainRequest';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { accountHeaders } from '../accountHeaders';
import { isGuestAccount, storedUserInfo } from '../currentUser';
import type { ReportAnswer } from './purchaseEnd';
import { isOfStore, type Payment } from './purchaseState';
import { becomeGuest } from './tills';

const REPORTS = {
  gateway: constUrls.subscribeplancallback,
  appStore: constUrls.applepaysubscribe,
  appStoreUpgrade: constUrls.upgradePlanApple,
};

/** By these the server says that it takes no such payment. Everything else may be better next time. */
const REFUSALS = [402, 422];
/** The same, or the gateway has still to bring in the money that it holds. */
const DOUBTS = [400, 409];

function answerIn(error: unknown, payment: Payment): ReportAnswer {
  const status = refusalStatus(error) ?? 0;
  if (REFUSALS.includes(status)) return 'refused';
  if (!DOUBTS.includes(status)) return undefined;
  // The App Store has the money when it hands out the receipt.
  return isOfStore(payment) ? 'refused' : 'doubted';
}

async function send(payment: Payment, receipt: Payment['receipt']): Promise<ReportAnswer> {
  const { reportTo, clientId } = payment;
  try {
    await plainRequest.post(REPORTS[reportTo], receipt, {
      headers: await accountHeaders(clientId),
      timeout: WAIT_FOR_MONEY,
      anyBody: true,
    });
    return 'accepted';
  } catch (error) {
    return answerIn(error, payment);
  }
}

/** Tells the server that somebody has paid. A receipt of the App Store that it has refused before is replaced. */
export async function reportPayment(payment: Payment, wantsNewReceipt: boolean): Promise<ReportAnswer> {
  const { id, receipt, isGuests } = payment;
  // A coupon has paid for everything, and the server has taken that with the order.
  if (receipt && Object.keys(receipt).length === 0) return 'accepted';
  if (!receipt || !isOfStore(payment) || receipt.receipt_data) return receipt && send(payment, receipt);
  const receipt_data = await appStorePurchase.receipt(id, wantsNewReceipt);
  if (isGuests && isGuestAccount()) keepWithGuest(receipt_data);
  return send(payment, { ...receipt, receipt_data });
}

function keepWithGuest(receiptData: string): void {
  const { userId: clientId, userName: name, userEmail: email } = storedUserInfo();
  becomeGuest({ clientId, name, email }, receiptData);
}
