import type { Page } from '@playwright/test';
import { expect, forgetRefusals, startWithLink, test, type SampleServer } from './app';
import { button, heading, text } from './screen';
import { holdPlan, signIn } from './signIn';

// What people read when a payment ends in another way than it should. How it ends on a phone is in phone-tests.

const ORDER = 'content/v4.1/web/plansubscribe/subscribeplan';
const PLUS = 'strimzo://plans/strimzo_plus';

const sheet = (page: Page) => page.getByRole('dialog', { name: 'Strimzo' });
const subscribe = (page: Page) => button(page, /^Subscribe/).filter({ visible: true });
const bought = (page: Page) => text(page, /You have successfully subscribed to/).first();

async function openPlusPack(page: Page, server: SampleServer, more = '') {
  await signIn(page, server);
  await startWithLink(page, PLUS, more);
  await expect(heading(page, 'Plus Pack')).toBeVisible();
}

test('whoever comes back from their bank by the icon is asked, until the server knows', async ({
  page,
  server,
}) => {
  await openPlusPack(page, server);
  await subscribe(page).click();
  await button(page, /^Leave for the bank/).click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  await button(page, 'I Have Not Paid').click();
  await subscribe(page).click();
  await button(page, /^Leave for the bank/).click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  await holdPlan(server, { plan: 'strimzo_plus' });
  await expect(bought(page)).toBeVisible();
  expect(await server.requests(ORDER)).toHaveLength(2);
});

test('an app that ends under the payment asks about it before it sells the plan again', async ({
  page,
  server,
}) => {
  await openPlusPack(page, server);
  await subscribe(page).click();
  await expect(sheet(page)).toBeVisible();
  await startWithLink(page, PLUS);
  await subscribe(page).click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  await expect(sheet(page)).toHaveCount(0);
});

test('a plan that a parent allows later is there as soon as they have', async ({ page, server, device }) => {
  await openPlusPack(page, server, '&platform=ios');
  await subscribe(page).click();
  await button(page, 'Ask a parent').click();
  await expect(text(page, 'Waiting for approval')).toBeVisible();
  await button(page, 'Back to the Plan').click();
  await device((phone) => phone.appStore.approve());
  await expect(bought(page)).toBeVisible();
});

test('a payment that ends under another page is told there', async ({ page, server, device }) => {
  await openPlusPack(page, server);
  await subscribe(page).click();
  await expect(sheet(page)).toBeVisible();
  // A push opens the same plan over the sheet.
  await device((phone, link) => phone.push.click(link), `${PLUS}/BARISH`);
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await button(page, /^Pay with UPI/).click();
  await expect(bought(page)).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
});

test('a purchase that has ended under another page does not end the next one', async ({
  page,
  server,
  device,
}) => {
  await openPlusPack(page, server);
  await subscribe(page).click();
  await expect(sheet(page)).toBeVisible();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max'));
  await expect(heading(page, 'Max Pack')).toBeVisible();
  await button(page, 'Cancel').click();
  await subscribe(page).click();
  await expect(sheet(page)).toContainText('₹1,799.00');
});

test('an order that says something odd neither blanks the app nor charges other money', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openPlusPack(page, server);
  await server.override({ path: ORDER, status: 400, body: { message: { text: 'Sold out' } }, times: 1 });
  await subscribe(page).click();
  await expect(text(page, 'Something went wrong, please try again.')).toBeVisible();
  await server.override({
    path: ORDER,
    body: { data: { order_id: 'abroad', amount: 79900, currency: 'USD' } },
  });
  await subscribe(page).click();
  await expect(text(page, 'Plus Pack now costs $799. Nothing has been charged yet.')).toBeVisible();
  await expect(sheet(page)).toHaveCount(0);
  forgetRefusals(consoleErrors, '400');
});
