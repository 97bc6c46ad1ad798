import { constUrls } from '@/api/constUrls';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import type { GuestAccount } from '@/constants/pageParams';
import { number, record, text } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { payment as gateway } from '@/platform/buying/payment';
import { config } from '@/platform/config';
import { setUserInfo, setUserProfileId } from '@/store/actions/user';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { accountHeaders } from '../accountHeaders';
import { isGuestAccount, storedUserInfo } from '../currentUser';
import type { Payment, PlanWish } from './purchaseState';

type Outcome = { status: 'paid'; payment: Payment } | { status: 'cancelled' | 'failed'; error: string };

/** Where plans are paid. */
export type Till = {
  /** Rejects when the server does not sell the plan. */
  order(wish: PlanWish): Promise<{
    /** What will be charged, where it is known before. */
    price?: number;
    pay(): Promise<Outcome>;
  }>;
  /** The sheet in which a plan is paid must not come up over another page. */
  untilInFront?(): Promise<void>;
  /** The buyer has paid before, and that payment is reported in place of a new order. */
  takeUp?(payment: Payment): void;
};

const orderAnswer = record({ data: record({ order_id: text, amount: number, currency: text }) });

/** The payment gateway. Its amounts are in the smallest coin. */
export const gatewayTill: Till = {
  async order(wish) {
    const { planCode, planName, clientId, coupon } = wish;
    const headers = await accountHeaders(clientId);
    const body = { plan_code: planCode, product_id: config.RAZORPAY_PRODUCT_ID, coupon };
    const answer = await plainRequest.post(constUrls.subscribeplan, body, {
      headers,
    });
    const { order_id, amount, currency = 'INR' } = bodyInShape(orderAnswer, answer).data ?? {};
    if (!order_id || !amount) throw new Error('The order does not say what it costs');
    return {
      price: amount / 100,
      async pay() {
        const { userName: name, userEmail: email, userNumber: contact } = storedUserInfo();
        const result = await gateway.checkout({
          key: config.RAZORPAY_KEY,
          name: 'Strimzo',
          description: planName,
          order_id,
          amount,
          currency,
          prefill: { name, email, contact },
          theme: { color: color.background },
        });
        if (result.status !== 'paid') return result;
        const { receipt } = result;
        const id = receipt.razorpay_payment_id;
        return {
          status: 'paid',
          payment: { id, planCode, planName, clientId, reportTo: 'gateway', receipt },
        };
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

/** The App Store, which names the price itself before somebody pays it. */
export const appStoreTill = (reportTo: 'appStore' | 'appStoreUpgrade', guest?: GuestAccount): Till => ({
  order: async ({ planCode, planName, clientId }) => ({
    async pay() {
      const result = await appStorePurchase.buy(planCode);
      if (result.status !== 'bought') return result;
      const { transactionId: id, receiptData } = result;
      if (guest) becomeGuest(guest, receiptData);
      const isGuests = isGuestAccount();
      const receipt = { plan_code: planCode, transaction_id: id, receipt_data: receiptData };
      const payment = { id, planCode, planName, clientId, reportTo, receipt, isGuests };
      return { status: 'paid', payment };
    },
  }),
  takeUp: ({ receipt }) => guest && becomeGuest(guest, receipt.receipt_data ?? ''),
});
