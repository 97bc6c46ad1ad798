import { constUrls } from '@/api/constUrls';
import { httpRequest, getErrorStatus, LONG_TIMEOUT } from '@/api/httpRequest';
import { appStorePurchase } from '@/platform/payment/appStorePurchase';
import { getAccountHeaders } from '../accountHeaders';
import { hasGuestAccount, getStoredUserInfo } from '../currentUser';
import type { ReportResult } from './purchaseOutcome';
import { isAppStorePayment, type Payment } from './purchaseState';
import { switchToGuestAccount } from './checkouts';

const REPORT_URLS = {
  gateway: constUrls.subscribeplancallback,
  appStore: constUrls.applepaysubscribe,
  appStoreUpgrade: constUrls.upgradePlanApple,
};

/** With these statuses, the server refuses a payment for good. */
const FINAL_REFUSALS = [402, 422];
/** For payments through the gateway, these may only mean that it hasn't captured the money yet. */
const UNCERTAIN_REFUSALS = [400, 409];

function getResultFromError(error: unknown, payment: Payment): ReportResult {
  const status = getErrorStatus(error) ?? 0;
  if (FINAL_REFUSALS.includes(status)) return 'refused';
  if (!UNCERTAIN_REFUSALS.includes(status)) return undefined;
  // When the App Store issues a receipt, it already has the money.
  return isAppStorePayment(payment) ? 'refused' : 'uncertain';
}

async function sendReceipt(payment: Payment, receipt: Payment['receipt']): Promise<ReportResult> {
  const { reportTo, clientId } = payment;
  try {
    await httpRequest.post(REPORT_URLS[reportTo], receipt, {
      headers: await getAccountHeaders(clientId),
      timeout: LONG_TIMEOUT,
      isContentOptional: true,
    });
    return 'accepted';
  } catch (error) {
    return getResultFromError(error, payment);
  }
}

/** Reports a payment. Pass `shouldRefreshReceipt` if the server has refused the phone's App Store receipt. */
export async function reportPayment(
  payment: Payment,
  { shouldRefreshReceipt }: { shouldRefreshReceipt: boolean },
): Promise<ReportResult> {
  const { id, receipt, isGuests: isGuestPayment } = payment;
  if (!receipt) return undefined;
  // An empty receipt means that a coupon covered the full price, so the server has already accepted the purchase.
  if (Object.keys(receipt).length === 0) return 'accepted';
  if (!isAppStorePayment(payment) || receipt.receipt_data) return sendReceipt(payment, receipt);
  const receipt_data = await appStorePurchase.getReceipt(id, { shouldRefresh: shouldRefreshReceipt });
  if (isGuestPayment && hasGuestAccount()) addReceiptToGuestAccount(receipt_data);
  return sendReceipt(payment, { ...receipt, receipt_data });
}

function addReceiptToGuestAccount(receiptData: string): void {
  const { userId: clientId, userName: name, userEmail: email } = getStoredUserInfo();
  switchToGuestAccount({ clientId, name, email }, receiptData);
}
