import { expect, type Page } from '@playwright/test';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import type { SampleServer } from './app';
import { button, openMePage, selectedTab } from './screen';

/** The client ID of the user that `signIn` signs in. */
export const USER_ID = 'kx-7';
export const USER_TOKEN = 'token-7';

type PlanOptions = { plan?: string; daysLeft?: number; status?: string };

/** Replaces a user's plans with this one. The app only notices when it next loads the plans. */
export async function setUserPlan(
  server: SampleServer,
  { plan, daysLeft, status }: PlanOptions,
  userId = USER_ID,
) {
  const subscription = { ...createSubscription(findPlan(plan), { daysLeft }), ...(status && { status }) };
  await server.control('PUT', `people/${userId}`, { plans: [subscription] });
}

/** What an earlier run of the app would have saved: slices of the global store, and the credentials for requests. */
const createStorage = (slices: Record<string, object>, clientId: string, authToken = USER_TOKEN) => ({
  root: JSON.stringify(
    Object.fromEntries(Object.entries(slices).map(([name, slice]) => [name, JSON.stringify(slice)])),
  ),
  AUTH_DATA_STORAGE_KEY: JSON.stringify({ authData: { clientId }, authToken }),
});

async function seedStorage(page: Page, entries: Record<string, string>) {
  await page.addInitScript((savedEntries) => {
    // Later loads must keep what the app has saved. Sandboxed iframes may have no storage.
    if (window !== window.top || localStorage.getItem('root')) return;
    Object.entries(savedEntries).forEach(([key, value]) => localStorage.setItem(key, value));
  }, entries);
}

type LoginOptions = { loginType?: string; contactNumber?: string; email?: string; token?: string };

export function createSignedInStorage({
  loginType = 'kxsso',
  contactNumber = '919800000001',
  email,
  token,
  hasPlan = false,
}: LoginOptions & { hasPlan?: boolean } = {}) {
  const name = 'Asha';
  const userInfoStore = JSON.stringify({ userName: name, userEmail: email, userNumber: contactNumber });
  const planFlags = { isPremiumUser: hasPlan, userHasPurchasedSubscription: hasPlan };
  const userInfo = { userProfileID: USER_ID, userInfoStore, ...planFlags };
  const userData = { isLogin: true, userId: USER_ID, name, loginType, contactNumber };
  return createStorage({ userDataReducer: { userData }, userProfileReducer: { userInfo } }, USER_ID, token);
}

/** Makes the app start signed in, optionally with a plan such as "strimzo_plus". Call it before `page.goto`. */
export async function signIn(
  page: Page,
  server: SampleServer,
  { plan, daysLeft, status, ...login }: PlanOptions & LoginOptions = {},
) {
  if (plan) await setUserPlan(server, { plan, daysLeft, status });
  // Save `hasPlan`, too, because some launch links depend on it before the server returns the plan.
  await seedStorage(page, createSignedInStorage({ ...login, hasPlan: !!plan && !status }));
}

/** The client ID of the guest that `seedGuestWithPlan` sets up. */
export const GUEST_ID = 'guest-9';

/** Makes the app start as a guest who has bought a plan. Call it before `page.goto`. */
export async function seedGuestWithPlan(page: Page) {
  const userInfoStore = JSON.stringify({ userName: 'guest', userId: GUEST_ID, isUserDummy: true });
  const userInfo = { userProfileID: GUEST_ID, userInfoStore };
  await seedStorage(page, createStorage({ userProfileReducer: { userInfo } }, GUEST_ID));
}

/** Makes the app start after an interrupted sign-in: it has a token and an ID, but nobody is signed in. */
export const seedInterruptedSignIn = (page: Page) =>
  seedStorage(
    page,
    createStorage(
      { userProfileReducer: { userInfo: { userProfileID: USER_ID, isPremiumUser: true } } },
      USER_ID,
    ),
  );

/** Signs out, and waits for the tab that the app then opens. For guests who have bought a plan, this is Home. */
export async function signOut(page: Page, expectedTab = 'Premium') {
  await openMePage(page);
  await button(page, 'Logout').click();
  await button(page, 'OK').click();
  await expect(selectedTab(page, expectedTab)).toBeVisible();
}
