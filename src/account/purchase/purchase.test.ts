import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import type { PlanWish } from './purchaseState';
import type { Till } from './tills';

vi.mock('@/utils/appNavigation', () => ({ useAppNavigation: vi.fn() }));

const server = await startTestServer();
const { buyPlan, reportKeptPayment } = await import('./purchase');
const { store } = await import('@/store/store');
const { setMySubscriptionPlans, setUserProfileId } = await import('@/store/actions/user');

const wish: PlanWish = { planCode: 'plus', planName: 'Plus', price: 799, clientId: 'asha' };
const till = (pay: Awaited<ReturnType<Till['order']>>['pay']): Till => ({
  order: async () => ({ price: 799, pay }),
});
const paying = till(async () => ({
  status: 'paid',
  payment: {
    id: 'p1',
    planCode: 'plus',
    planName: 'Plus',
    clientId: 'asha',
    reportTo: 'gateway',
    receipt: {},
  },
}));

const become = (userProfileID: string) => store.dispatch(setUserProfileId({ userProfileID }));
const ownPlans = () => store.getState().plansReducer.mySubscriptionPlans.map(({ plan_code }) => plan_code);
const reports = () => server.heard.filter(({ url }) => url.includes('subscribeplancallback'));

function answerReports(status: number) {
  server.answer(({ url }) => {
    if (url.includes('subscribeplancallback')) return { status, body: {} };
    return { body: { plans: [{ plan_code: 'plus', name: 'Plus', status: 'live' }] } };
  });
}

beforeEach(() => {
  server.heard.length = 0;
  store.dispatch(setMySubscriptionPlans([]));
  become('asha');
});
afterAll(() => server.close());

test('somebody who signs out before their payment is reported finds the plan when they are back', async () => {
  answerReports(503);
  const purchase = buyPlan(wish, paying);
  await vi.waitFor(() => expect(reports()).toHaveLength(1));
  become('');
  await purchase;

  answerReports(200);
  become('ravi');
  await reportKeptPayment();
  expect(ownPlans()).toEqual([]);
  become('asha');
  await reportKeptPayment();
  expect(ownPlans()).toEqual(['plus']);
  expect(reports()).toHaveLength(2);
});
