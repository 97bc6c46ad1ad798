import { expect, type Page } from '@playwright/test';
import { startWithLink, type AskDevice, type SampleServer } from './app';
import { heading, text } from './screen';
import { signIn } from './signIn';

// What people do on their way to a plan, and away from it.

/** The plans that somebody has. */
export const PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
export const ORDER = 'content/v4.1/web/plansubscribe/subscribeplan';
export const REPORT = 'content/v4.1/web/plansubscribe/subscribeplancallback';
export const CANCELLATION = 'content/v4.1/web/plansubscribe/cancelsubscription';
/** Plus Pack plays it. */
export const FILM = 'movie/film/teesri-ghanti';

/** Also by a part of its name, and on the pages below. That of `screen.ts` is stricter. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
/** Where people pay, except on an iPhone. */
export const sheet = (page: Page) => page.getByRole('dialog', { name: 'Strimzo' });
export const appStore = (page: Page) => page.getByRole('dialog', { name: 'App Store' });
/** The news stands on every open page that tells it. */
export const bought = (page: Page) => text(page, /You have successfully subscribed to/).first();

/** Opens a plan by its link, for somebody whose number is known. */
export async function openPlan(page: Page, path: string, name = 'Plus Pack', more = '') {
  await startWithLink(page, `strimzo://plans/${path}`, more);
  await expect(heading(page, name)).toBeVisible();
}

/** The same for somebody who has signed in. */
export async function openPlusPack(page: Page, server: SampleServer, more = '') {
  await signIn(page, server);
  await openPlan(page, 'strimzo_plus', 'Plus Pack', more);
}

/** The page of a plan says whether it plays what somebody wants. The list below it can still be in sight. */
export async function readOnPlan(page: Page, plan: string, verdict: string) {
  await expect(heading(page, plan)).toBeVisible();
  await expect(text(page, `${plan} ${verdict}.`).last()).toBeVisible();
}

/** It is the last one beside the services of Premium. */
export async function pressPlanTile(page: Page, name: string) {
  await button(page, 'ZEE5').filter({ visible: true }).hover();
  await page.mouse.wheel(3000, 0);
  await button(page, name).click();
}

/** On the way to a payment. */
export async function giveNumber(page: Page, server: SampleServer, number: string) {
  await page.getByPlaceholder('10 Digits Mobile No').filter({ visible: true }).fill(number);
  await expect(page.getByText('Verify OTP').first()).toBeVisible();
  const { code } = await server.newestSms();
  await page.getByLabel('Enter OTP').fill(code);
  await button(page, 'Verify OTP').click();
}

export async function pay(page: Page) {
  await button(page, /^Subscribe/).click();
  await button(page, 'Pay with UPI').click();
}

/** From the page of one's own plans. */
export async function cancelMembership(page: Page) {
  await button(page, 'Manage Subscription').click();
  await button(page, 'Cancel Membership').click();
  await button(page, 'Cancel Membership').last().click();
  await button(page, 'Yes').click();
}

/** What the measuring services hear of somebody on their way to a plan, or away from it. */
export const stepsToPlan = (device: AskDevice) =>
  device(({ analytics }) => analytics.firebase.filter(({ name }) => name?.startsWith('subscription_')));
