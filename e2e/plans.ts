import { expect, type Page } from '@playwright/test';
import { startWithLink, type RunOnDevice, type SampleServer } from './app';
import { heading, text } from './screen';
import { signIn } from './signIn';

// Elements, steps and request paths for tests that buy or cancel plans.

export const PLANS_ON_SALE_PATH = 'content/v2.1/web/subscriptionplans/getplans';
export const USER_PLANS_PATH = 'content/v4.1/mobile/plansubscribe/getusersubscription';
export const ORDER_PATH = 'content/v4.1/web/plansubscribe/subscribeplan';
export const PAYMENT_REPORT_PATH = 'content/v4.1/web/plansubscribe/subscribeplancallback';
export const APP_STORE_REPORT_PATH = 'content/v4.1/web/plansubscribe/applepaysubscribe';
export const CANCELLATION_PATH = 'content/v4.1/web/plansubscribe/cancelsubscription';
/** The path of a film's page on the website. Plus Pack includes this film. */
export const FILM_LINK = 'movie/film/teesri-ghanti';

/** Unlike `button` in `screen.ts`, also matches part of the name, and buttons on the pages underneath. */
export const buttonMatching = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
/** The payment gateway's sheet. On iPhones, it's `appStoreSheet` instead. */
export const paymentSheet = (page: Page) => page.getByRole('dialog', { name: 'Strimzo', exact: true });
export const appStoreSheet = (page: Page) => page.getByRole('dialog', { name: 'App Store' });
/** Several open pages can show this message. */
export const purchaseConfirmation = (page: Page) => text(page, /You have successfully subscribed to/).first();

/** The path may add a coupon: "strimzo_plus/BARISH". */
export async function openPlan(page: Page, path: string, name = 'Plus Pack', extraQuery = '') {
  await startWithLink(page, `strimzo://plans/${path}`, extraQuery);
  await expect(heading(page, name)).toBeVisible();
}

export async function signInAndOpenPlusPack(page: Page, server: SampleServer, extraQuery = '') {
  await signIn(page, server);
  await openPlan(page, 'strimzo_plus', 'Plus Pack', extraQuery);
}

export async function expectPlanCoverage(page: Page, plan: string, coverageText: string) {
  await expect(heading(page, plan)).toBeVisible();
  // The list of plans underneath may still be visible, so use the last match.
  await expect(text(page, `${plan} ${coverageText}.`).last()).toBeVisible();
}

/** Presses the tile at the end of Premium's row of services, which opens the plans. */
export async function pressPlanTile(page: Page, name: string) {
  await buttonMatching(page, 'ZEE5').filter({ visible: true }).hover();
  await page.mouse.wheel(3000, 0);
  await buttonMatching(page, name).click();
}

export async function enterAndVerifyNumber(page: Page, server: SampleServer, number: string) {
  await page.getByPlaceholder('10 Digits Mobile No').filter({ visible: true }).fill(number);
  await expect(page.getByText('Verify OTP').first()).toBeVisible();
  const { code } = await server.waitForCodeMessage();
  await page.getByLabel('Enter OTP').fill(code);
  await buttonMatching(page, 'Verify OTP').click();
}

export async function subscribeAndPay(page: Page) {
  await buttonMatching(page, /^Subscribe/).click();
  await buttonMatching(page, 'Pay with UPI').click();
}

/** The "My Subscription" page must be open. */
export async function cancelMembership(page: Page) {
  await buttonMatching(page, 'Manage Subscription').click();
  await buttonMatching(page, 'Cancel Membership').click();
  await buttonMatching(page, 'Cancel Membership').last().click();
  await buttonMatching(page, 'Yes').click();
}

export const getPlanEvents = (device: RunOnDevice) =>
  device(({ analytics }) => analytics.firebase.filter(({ name }) => name?.startsWith('subscription_')));
