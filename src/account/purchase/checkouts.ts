import { constUrls } from '@/api/constUrls';
import { parseBody, plainRequest } from '@/api/plainRequest';
import { getCurrencyCode, getCurrencySymbol } from '@/constants/currency';
import type { GuestAccount } from '@/constants/pageParams';
import { money, type UserSubscription } from '@/constants/records';
import { record, text, type Shape } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { payment as gateway } from '@/platform/buying/payment';
import { config } from '@/platform/config';
import { setUserInfo, setUserProfileId } from '@/store/actions/user';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { accountHeaders } from '../accountHeaders';
import { isGuestAccount, storedUserInfo } from '../currentUser';
import { isFreePack } from '../plans/isFreePack';
import { isSamePlan, type NamedPlan } from '../plans/watching';
import { planFromSelection } from './planExchange';
import type { SheetNews } from './purchaseNews';
import type { Payment, PlanSelection } from './purchaseState';

type SheetAnswer = SheetNews & {
  /** The payment's ID and receipt, as known after the sheet. */
  paid?: Pick<Payment, 'id' | 'receipt'>;
};

type Order = {
  /** What will be charged. Undefined if a store sets the price. */
  price?: number;
  currency?: string;
  /** Stored on the device before the user can pay. */
  payment: Payment;
  pay(): Promise<SheetAnswer>;
};

/** A way to pay for plans. */
export type Checkout = {
  /** Rejects if the server doesn't sell the plan. `present` is the plan that the purchase ends. */
  order(wish: PlanSelection, present?: UserSubscription): Promise<Order>;
  /** Resolves when the purchase page is in front. The payment sheet must not open over another page. */
  untilInFront?(): Promise<void>;
  /** The account that the server has created for a buyer without a sign-in. It becomes theirs once they have paid. */
  guest?: GuestAccount;
};

/**
 * An amount in the smallest currency unit, as the gateway counts. Only text with a decimal point is in whole units:
 * "1799.00". Numbers have decimals where the server has calculated a percentage: 26910.000000000004.
 */
const minorUnits: Shape<number> = (value) => {
  const amount = money(value);
  return amount && Math.round(typeof value === 'string' && value.includes('.') ? amount * 100 : amount);
};

const orderAnswer = record({ data: record({ order_id: text, amount: minorUnits, currency: text }) });

export const gatewayCheckout: Checkout = {
  async order({ planCode, planName, clientId, coupon }) {
    const headers = await accountHeaders(clientId);
    const body = { plan_code: planCode, product_id: config.RAZORPAY_PRODUCT_ID, coupon };
    const answer = await plainRequest.post(constUrls.subscribeplan, body, {
      headers,
    });
    const { order_id, amount, currency } = parseBody(orderAnswer, answer).data ?? {};
    if (amount === undefined || (amount > 0 && !order_id))
      throw new Error('The order does not say what it costs');
    const sign = getCurrencySymbol(currency || 'INR');
    const id = order_id || planCode;
    return {
      price: amount / 100,
      currency: sign,
      payment: { id, planCode, planName, clientId, reportTo: 'gateway' },
      async pay() {
        // A coupon may cover the full price. The gateway takes no such payment, and some servers don't need a report.
        if (amount === 0) {
          const receipt: Payment['receipt'] = order_id ? { razorpay_order_id: order_id } : {};
          return { sheet: 'paid', paid: { id, receipt } };
        }
        const { userName: name, userEmail: email, userNumber: contact } = storedUserInfo();
        const result = await gateway.checkout({
          key: config.RAZORPAY_KEY,
          name: 'Strimzo',
          description: planName,
          order_id,
          amount,
          currency: getCurrencyCode(sign),
          prefill: { name, email, contact },
          theme: { color: color.background },
        });
        if (result.status !== 'paid') return { sheet: result.status, error: result.error };
        const { receipt } = result;
        return { sheet: 'paid', paid: { id: receipt.razorpay_payment_id, receipt } };
      },
    };
  },
};

/** Switches the phone to the account that the server has created for a guest, because their plan belongs to it. */
export function becomeGuest({ clientId = '', name = '', email = '' }: GuestAccount, receiptData = ''): void {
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

const appStoreReceipt = (planCode: string, id: string) => ({
  id,
  receipt: { plan_code: planCode, transaction_id: id },
});

/** Finds a payment that the App Store completed after its sheet had closed, or after the app had. */
export async function findAppStorePayment(payment: Payment): Promise<Payment | undefined> {
  const id = await appStorePurchase.paidBefore(payment.planCode);
  // Counts as the latest purchase, however old the request is: the App Store has ended the other plans with it.
  return id ? { ...payment, openAt: Date.now(), ...appStoreReceipt(payment.planCode, id) } : undefined;
}

/** Whether the purchase changes a plan into another one. The free pack doesn't count. */
export const replacesPlan = (plan: NamedPlan, present?: UserSubscription) =>
  !!present && !isFreePack(present) && !isSamePlan(present, plan);

/** The App Store sets the price itself, and shows it before the user pays. */
export const appStoreCheckout = (guest?: GuestAccount): Checkout => ({
  guest,
  order: async (wish, present) => ({
    payment: {
      ...{ id: wish.planCode, planCode: wish.planCode, planName: wish.planName, clientId: wish.clientId },
      reportTo: replacesPlan(planFromSelection(wish), present) ? 'appStoreUpgrade' : 'appStore',
      isGuests: !!guest || isGuestAccount(),
    },
    async pay() {
      const result = await appStorePurchase.buy(wish.planCode);
      if (result.status !== 'bought') return { sheet: result.status, error: result.error };
      if (guest) becomeGuest(guest);
      return { sheet: 'paid', paid: appStoreReceipt(wish.planCode, result.transactionId) };
    },
  }),
});
