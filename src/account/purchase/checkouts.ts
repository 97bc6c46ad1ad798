import { constUrls } from '@/api/constUrls';
import { parseBody, httpRequest } from '@/api/httpRequest';
import { getCurrencyCode, getCurrencySymbol } from '@/constants/currency';
import type { GuestAccount } from '@/constants/pageParams';
import { money, type UserSubscription } from '@/constants/records';
import { record, text, type Shape } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { appStorePurchase } from '@/platform/payment/appStorePurchase';
import { paymentGateway as gateway } from '@/platform/payment/paymentGateway';
import { config } from '@/platform/config';
import { setUserInfo, setUserProfileId } from '@/store/actions/user';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { getAccountHeaders } from '../accountHeaders';
import { hasGuestAccount, getStoredUserInfo } from '../currentUser';
import { isFreePack } from '../plans/isFreePack';
import { isSamePlan, type ComparablePlan } from '../plans/planCoverage';
import { getSelectedPlan } from './planSwitch';
import type { PaymentSheetResult } from './purchaseMessages';
import type { Payment, PlanSelection } from './purchaseState';

type PaymentResult = PaymentSheetResult & {
  /** The payment's final ID and its receipt, if the user has paid. */
  paid?: Pick<Payment, 'id' | 'receipt'>;
};

type Order = {
  /** The price that the user will pay. Undefined if the App Store sets it. */
  price?: number;
  currency?: string;
  /** The app saves this on the device before the user can pay. */
  payment: Payment;
  pay(): Promise<PaymentResult>;
};

/** A way to pay for plans: the payment gateway or the App Store. */
export type Checkout = {
  /** Rejects if the plan can't be ordered. `currentPlan` is the plan that this purchase ends, if any. */
  createOrder(selection: PlanSelection, currentPlan?: UserSubscription): Promise<Order>;
  /** Resolves once the purchase page is visible. The payment sheet must not open over any other page. */
  waitUntilVisible?(): Promise<void>;
  /** The account that the server has created for a guest. The app switches to it once they have paid. */
  guestAccount?: GuestAccount;
};

/**
 * Converts an amount to the smallest currency unit, such as paise, which the gateway expects. Text with a decimal point
 * is in rupees: "1799.00". Other amounts are already in paise, but may have rounding errors: 26910.000000000004.
 */
const minorUnits: Shape<number> = (value) => {
  const amount = money(value);
  return amount && Math.round(typeof value === 'string' && value.includes('.') ? amount * 100 : amount);
};

const orderResponse = record({ data: record({ order_id: text, amount: minorUnits, currency: text }) });

export const gatewayCheckout: Checkout = {
  async createOrder({ planCode, planName, clientId, coupon }) {
    const headers = await getAccountHeaders(clientId);
    const body = { plan_code: planCode, product_id: config.RAZORPAY_PRODUCT_ID, coupon };
    const response = await httpRequest.post(constUrls.subscribeplan, body, {
      headers,
    });
    const { order_id, amount, currency } = parseBody(orderResponse, response).data ?? {};
    if (amount === undefined || (amount > 0 && !order_id)) throw new Error('The order has no price');
    const currencySymbol = getCurrencySymbol(currency || 'INR');
    const id = order_id || planCode;
    return {
      price: amount / 100,
      currency: currencySymbol,
      payment: { id, planCode, planName, clientId, reportTo: 'gateway' },
      async pay() {
        // The gateway doesn't accept payments of 0, so skip the payment sheet if a coupon covers the full price. If
        // there is no order ID, the server has already accepted the purchase, so the receipt is empty.
        if (amount === 0) {
          const receipt: Payment['receipt'] = order_id ? { razorpay_order_id: order_id } : {};
          return { sheetStatus: 'paid', paid: { id, receipt } };
        }
        const { userName: name, userEmail: email, userNumber: contact } = getStoredUserInfo();
        const result = await gateway.checkout({
          key: config.RAZORPAY_KEY,
          name: 'Strimzo',
          description: planName,
          order_id,
          amount,
          currency: getCurrencyCode(currencySymbol),
          prefill: { name, email, contact },
          theme: { color: color.background },
        });
        if (result.status !== 'paid') return { sheetStatus: result.status, error: result.error };
        const { receipt } = result;
        return { sheetStatus: 'paid', paid: { id: receipt.razorpay_payment_id, receipt } };
      },
    };
  },
};

/** Switches the app to the account created for a guest, because their plan belongs to it. */
export function switchToGuestAccount(
  { clientId = '', name = '', email = '' }: GuestAccount,
  receiptData = '',
): void {
  const user = {
    userName: name,
    userEmail: email,
    userNumber: '',
    userImage: '',
    userId: clientId,
    receiptData,
    isUserDummy: true,
  };
  store.dispatch(setUserProfileId({ userProfileID: clientId }));
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify(user) }));
  actionDispatch('STORE_USER_INFORMATION', user);
}

const getIdAndReceipt = (planCode: string, transactionId: string) => ({
  id: transactionId,
  receipt: { plan_code: planCode, transaction_id: transactionId },
});

/** Finds a payment that the App Store only completed after the payment sheet or the app had closed. */
export async function findLatePayment(payment: Payment): Promise<Payment | undefined> {
  const id = await appStorePurchase.findUnfinishedPurchaseId(payment.planCode);
  // Update `openAt`, so that this counts as the latest purchase. The payment sheet may have closed days ago, but the
  // App Store has only just charged the user, and ended their other plans.
  return id ? { ...payment, openAt: Date.now(), ...getIdAndReceipt(payment.planCode, id) } : undefined;
}

/** Whether the purchase replaces the current plan with a different one. False if the current plan is the free pack. */
export const replacesCurrentPlan = (plan: ComparablePlan, currentPlan?: UserSubscription) =>
  !!currentPlan && !isFreePack(currentPlan) && !isSamePlan(currentPlan, plan);

/** Its orders have no price, because the App Store sets the price and shows it before the user pays. */
export const createAppStoreCheckout = (guestAccount?: GuestAccount): Checkout => ({
  guestAccount,
  createOrder: async (selection, currentPlan) => ({
    payment: {
      id: selection.planCode,
      planCode: selection.planCode,
      planName: selection.planName,
      clientId: selection.clientId,
      reportTo: replacesCurrentPlan(getSelectedPlan(selection), currentPlan) ? 'appStoreUpgrade' : 'appStore',
      isGuests: !!guestAccount || hasGuestAccount(),
    },
    async pay() {
      const result = await appStorePurchase.buy(selection.planCode);
      if (result.status !== 'bought') return { sheetStatus: result.status, error: result.error };
      if (guestAccount) switchToGuestAccount(guestAccount);
      return { sheetStatus: 'paid', paid: getIdAndReceipt(selection.planCode, result.transactionId) };
    },
  }),
});
