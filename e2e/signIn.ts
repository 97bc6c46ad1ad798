import type { Page } from '@playwright/test';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import type { SampleServer } from './app';

const USER = 'kx-7';

type Wish = { plan?: string; daysLeft?: number; status?: string };

/** Gives the person of `signIn` a plan in place of the one before. The app learns of it when it asks. */
export async function holdPlan(server: SampleServer, { plan, daysLeft, status }: Wish) {
  const owned = { ...subscriptionTo(planWithCode(plan), { daysLeft }), ...(status && { status }) };
  await server.control('PUT', `people/${USER}`, { plans: [owned] });
}

/** Starts the app for somebody who is signed in, with a plan such as "strimzo_plus". Call it before `page.goto`. */
export async function signIn(page: Page, server: SampleServer, wish: Wish = {}) {
  if (wish.plan) await holdPlan(server, wish);
  await page.addInitScript((user) => {
    // Pages inside the page have no storage.
    if (window !== window.top || localStorage.getItem('root')) return;
    const userInfoStore = JSON.stringify({ userName: 'Asha', userNumber: '919800000001' });
    const slices = {
      userDataReducer: { userData: { isLogin: true, userId: user, name: 'Asha', loginType: 'strimzo' } },
      userProfileReducer: { userInfo: { userProfileID: user, userInfoStore } },
    };
    const texts = Object.entries(slices).map(([name, slice]) => [name, JSON.stringify(slice)]);
    localStorage.setItem('root', JSON.stringify(Object.fromEntries(texts)));
  }, USER);
}
