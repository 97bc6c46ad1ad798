import type { Page } from '@playwright/test';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import type { SampleServer } from './app';

const USER = 'kx-7';

type Wish = { plan?: string; daysLeft?: number; status?: string };

/** Starts the app for somebody who is signed in, with a plan such as "strimzo_plus". Call it before `page.goto`. */
export async function signIn(page: Page, server: SampleServer, { plan, daysLeft, status }: Wish = {}) {
  if (plan) {
    const owned = { ...subscriptionTo(planWithCode(plan), { daysLeft }), ...(status && { status }) };
    await server.control('PUT', `people/${USER}`, { plans: [owned] });
  }
  await page.addInitScript((user) => {
    if (localStorage.getItem('root')) return;
    const userInfoStore = JSON.stringify({ userName: 'Asha', userNumber: '919800000001' });
    const slices = {
      userDataReducer: { userData: { isLogin: true, userId: user, name: 'Asha', loginType: 'strimzo' } },
      userProfileReducer: { userInfo: { userProfileID: user, userInfoStore } },
    };
    const texts = Object.entries(slices).map(([name, slice]) => [name, JSON.stringify(slice)]);
    localStorage.setItem('root', JSON.stringify(Object.fromEntries(texts)));
  }, USER);
}
