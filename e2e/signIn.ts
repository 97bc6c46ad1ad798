import { expect, type Page } from '@playwright/test';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import type { SampleServer } from './app';
import { button, openMe, openTab } from './screen';

/** The client id of the person whom `signIn` signs in. */
export const USER = 'kx-7';
export const TOKEN = 'token-7';

type Plan = { plan?: string; daysLeft?: number; status?: string };

/** Gives a person a plan in place of the one before. The app learns of it when it asks. */
export async function holdPlan(server: SampleServer, { plan, daysLeft, status }: Plan, person = USER) {
  const owned = { ...subscriptionTo(planWithCode(plan), { daysLeft }), ...(status && { status }) };
  await server.control('PUT', `people/${person}`, { plans: [owned] });
}

/** What the phone has kept of an earlier run: slices of the global store, and whose requests it sends. */
const keptTexts = (slices: Record<string, object>, clientId: string, authToken = TOKEN) => ({
  root: JSON.stringify(
    Object.fromEntries(Object.entries(slices).map(([name, slice]) => [name, JSON.stringify(slice)])),
  ),
  AUTH_DATA_STORAGE_KEY: JSON.stringify({ authData: { clientId }, authToken }),
});

async function keep(page: Page, texts: Record<string, string>) {
  await page.addInitScript((kept) => {
    // Pages inside the page have no storage.
    if (window !== window.top || localStorage.getItem('root')) return;
    Object.entries(kept).forEach(([key, text]) => localStorage.setItem(key, text));
  }, texts);
}

type Login = { loginType?: string; contactNumber?: string; email?: string; token?: string };

/** What the phone keeps of somebody who has signed in. */
export function keptSignIn({
  loginType = 'kxsso',
  contactNumber = '919800000001',
  email,
  token,
  hasPlan = false,
}: Login & { hasPlan?: boolean } = {}) {
  const [userId, name] = [USER, 'Asha'];
  const userInfoStore = JSON.stringify({ userName: name, userEmail: email, userNumber: contactNumber });
  const plan = { isPremiumUser: hasPlan, userHasPurchasedSubscription: hasPlan };
  const userInfo = { userProfileID: userId, userInfoStore, ...plan };
  const userData = { isLogin: true, userId, name, loginType, contactNumber };
  return keptTexts({ userDataReducer: { userData }, userProfileReducer: { userInfo } }, userId, token);
}

/** Starts the app for somebody who is signed in, with a plan such as "strimzo_plus". Call it before `page.goto`. */
export async function signIn(
  page: Page,
  server: SampleServer,
  { plan, daysLeft, status, ...login }: Plan & Login = {},
) {
  if (plan) await holdPlan(server, { plan, daysLeft, status });
  // The first link must find its page before the server has told of the plan.
  await keep(page, keptSignIn({ ...login, hasPlan: !!plan && !status }));
}

/** The client id of the person whom `buyAsGuest` brings. */
export const BUYING_GUEST = 'guest-9';

/** Starts the app for somebody who has bought a plan without signing in. */
export async function buyAsGuest(page: Page) {
  const userInfoStore = JSON.stringify({ userName: 'guest', userId: BUYING_GUEST, isUserDummy: true });
  const userInfo = { userProfileID: BUYING_GUEST, userInfoStore };
  await keep(page, keptTexts({ userProfileReducer: { userInfo } }, BUYING_GUEST));
}

/** Starts the app on a phone where a sign-in has broken off: it has a token and an id, and nobody is signed in. */
export const breakOffSignIn = (page: Page) =>
  keep(
    page,
    keptTexts({ userProfileReducer: { userInfo: { userProfileID: USER, isPremiumUser: true } } }, USER),
  );

/** From one of the tabs. A guest who has bought a plan comes to Home. */
export async function signOut(page: Page, comesTo = 'Premium') {
  await openMe(page);
  await button(page, 'Logout').click();
  await button(page, 'OK').click();
  await expect(openTab(page, comesTo)).toBeVisible();
}
