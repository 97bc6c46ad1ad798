import { constUrls } from '@/api/constUrls';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import { currencyCode, currencySign } from '@/constants/currency';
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
import { planIn } from './planExchange';
import type { SheetNews } from './purchaseNews';
import type { Payment, PlanWish } from './purchaseState';

type SheetAnswer = SheetNews & {
  /** What is known of the payment now. */
  paid?: Pick<Payment, 'id' | 'receipt'>;
};

type Order = {
  /** What will be charged, where it is known before. */
  price?: number;
  currency?: string;
  /** What the device keeps before anybody can pay. */
  payment: Payment;
  pay(): Promise<SheetAnswer>;
};

/** Where plans are paid. */
export type Till = {
  /** Rejects when the server does not sell the plan. `present` is the plan that ends with it. */
  order(wish: PlanWish, present?: UserSubscription): Promise<Order>;
  /** The sheet in which a plan is paid must not come up over another page. */
  untilInFront?(): Promise<void>;
  /** The account that the server has made for whoever buys without a sign-in. It is theirs as soon as they have paid. */
  guest?: GuestAccount;
};

/**
 * In the smallest coin, as the gateway counts. Only whole money is written with a point: "1799.00". A number has one where
 * the server has taken a percentage: 26910.000000000004.
 */
const coins: Shape<number> = (value) => {
  const amount = money(value);
  return amount && Math.round(typeof value === 'string' && value.includes('.') ? amount * 100 : amount);
};

const orderAnswer = record({ data: record({ order_id: text, amount: coins, currency: text }) });

/** The payment gateway. */
export const gatewayTill: Till = {
  async order({ planCode, planName, clientId, coupon }) {
    const headers = await accountHeaders(clientId);
    const body = { plan_code: planCode, product_id: config.RAZORPAY_PRODUCT_ID, coupon };
    const answer = await plainRequest.post(constUrls.subscribeplan, body, {
      headers,
    });
    const { order_id, amount, currency } = bodyInShape(orderAnswer, answer).data ?? {};
    if (amount === undefined || (amount > 0 && !order_id))
      throw new Error('The order does not say what it costs');
    const sign = currencySign(currency || 'INR');
    const id = order_id || planCode;
    return {
      price: amount / 100,
      currency: sign,
      payment: { id, planCode, planName, clientId, reportTo: 'gateway' },
      async pay() {
        // A coupon can cover everything. The gateway takes no such payment, and some servers need not even hear of it.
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
          currency: currencyCode(sign),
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

/** The phone goes on as the account that the server has made for a guest: their plan belongs to it. */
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

const storeReceipt = (planCode: string, id: string) => ({
  id,
  receipt: { plan_code: planCode, transaction_id: id },
});

/** Paid in the App Store after its sheet had closed, or in a run that ended before the store could say so. */
export async function paidInStore(payment: Payment): Promise<Payment | undefined> {
  const id = await appStorePurchase.paidBefore(payment.planCode);
  // However long ago it was asked for, the App Store has ended the others with it.
  return id ? { ...payment, openAt: Date.now(), ...storeReceipt(payment.planCode, id) } : undefined;
}

/** Every plan but the free pack is changed into another. */
export const isChanged = (plan: NamedPlan, present?: UserSubscription) =>
  !!present && !isFreePack(present) && !isSamePlan(present, plan);

/** The App Store, which names the price itself before somebody pays it. */
export const appStoreTill = (guest?: GuestAccount): Till => ({
  guest,
  order: async (wish, present) => ({
    payment: {
      ...{ id: wish.planCode, planCode: wish.planCode, planName: wish.planName, clientId: wish.clientId },
      reportTo: isChanged(planIn(wish), present) ? 'appStoreUpgrade' : 'appStore',
      isGuests: !!guest || isGuestAccount(),
    },
    async pay() {
      const result = await appStorePurchase.buy(wish.planCode);
      if (result.status !== 'bought') return { sheet: result.status, error: result.error };
      if (guest) becomeGuest(guest);
      return { sheet: 'paid', paid: storeReceipt(wish.planCode, result.transactionId) };
    },
  }),
});
