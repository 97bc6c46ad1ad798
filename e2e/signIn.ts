import type { Page } from '@playwright/test';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import type { SampleServer } from './app';

const USER = 'kx-7';

type Plan = { plan?: string; daysLeft?: number; status?: string };

/** Gives the person of `signIn` a plan in place of the one before. The app learns of it when it asks. */
export async function holdPlan(server: SampleServer, { plan, daysLeft, status }: Plan) {
  const owned = { ...subscriptionTo(planWithCode(plan), { daysLeft }), ...(status && { status }) };
  await server.control('PUT', `people/${USER}`, { plans: [owned] });
}

/** What the phone has kept of an earlier run: slices of the global store. */
async function keep(page: Page, slices: Record<string, object>) {
  await page.addInitScript((kept) => {
    // Pages inside the page have no storage.
    if (window !== window.top || localStorage.getItem('root')) return;
    const texts = Object.entries(kept).map(([name, slice]) => [name, JSON.stringify(slice)]);
    localStorage.setItem('root', JSON.stringify(Object.fromEntries(texts)));
  }, slices);
}

/** Starts the app for somebody who is signed in, with a plan such as "strimzo_plus". Call it before `page.goto`. */
export async function signIn(
  page: Page,
  server: SampleServer,
  { loginType = 'kxsso', ...plan }: Plan & { loginType?: string } = {},
) {
  if (plan.plan) await holdPlan(server, plan);
  const [userId, name, contactNumber] = [USER, 'Asha', '919800000001'];
  const userInfoStore = JSON.stringify({ userName: name, userNumber: contactNumber });
  await keep(page, {
    userDataReducer: { userData: { isLogin: true, userId, name, loginType, contactNumber } },
    userProfileReducer: { userInfo: { userProfileID: userId, userInfoStore } },
  });
}

/** Starts the app for somebody who has bought a plan without signing in. */
export async function buyAsGuest(page: Page) {
  const userInfoStore = JSON.stringify({ userName: 'guest', userId: 'guest-9', isUserDummy: true });
  await keep(page, { userProfileReducer: { userInfo: { userProfileID: 'guest-9', userInfoStore } } });
}
