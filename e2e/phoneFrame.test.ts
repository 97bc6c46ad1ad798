import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ viewport: { width: 1280, height: 900 } });

test('shows the app in a phone frame if the window is wide', async ({ page }) => {
  await page.goto('/');
  const phone = page.frameLocator('iframe');
  await expect(phone.locator('#root')).toContainText(/\w/);
  expect(await phone.locator('html').evaluate(() => [innerWidth, innerHeight])).toEqual([375, 812]);
  const logo = phone.getByLabel('Strimzo home').first();
  await expect
    .poll(() => logo.evaluate((element) => element.getBoundingClientRect().top), {
      message: 'below the status bar',
    })
    .toBeGreaterThan(28);
});

test('simulates the home screen, links and a lost connection', async ({ page, baseURL }) => {
  await page.goto('/');
  const phone = page.frameLocator('iframe');
  await expect(phone.locator('#root')).toContainText(/\w/);
  await page.getByRole('button', { name: 'Home screen' }).click();
  await phone.getByRole('button', { name: 'Open Strimzo' }).click();
  await expect(phone.getByRole('main', { name: 'Home screen' })).toBeHidden();

  // The field already contains a link to the plans. Replace it with a link like those that the app shares.
  await page.getByLabel('Link').fill(`${baseURL}/site/movie/film/teesri-ghanti?utm_source=android`);
  await page.getByRole('button', { name: 'Open link' }).click();
  await expect(phone.getByRole('heading', { name: 'Teesri Ghanti', exact: true })).toBeVisible();

  await page.getByRole('button', { name: 'Offline' }).click();
  await expect(page.getByRole('button', { name: 'Offline' })).toHaveAttribute('aria-pressed', 'true');
  const fetchResult = await phone
    .locator('html')
    .evaluate(() => fetch('/').then(String, (error) => error.message));
  expect(fetchResult).toBe('Failed to fetch');
});

test('shows the clock in black on white pages and in white on the home screen', async ({ page }) => {
  await page.goto('/');
  const phone = page.frameLocator('iframe');
  await expect(phone.locator('#root')).toContainText(/\w/);
  await page.getByRole('button', { name: 'Open link' }).click();
  await phone.getByText('Subscribe Now').first().click();
  const clock = page.locator('.status');
  await expect(clock).toHaveCSS('color', 'rgb(0, 0, 0)');
  await page.getByRole('button', { name: 'Home screen' }).click();
  await expect(clock).toHaveCSS('color', 'rgb(255, 255, 255)');
  await phone.getByRole('button', { name: 'Open Strimzo' }).click();
  await expect(clock).toHaveCSS('color', 'rgb(0, 0, 0)');
});

async function goBackInApp(page: Page): Promise<void> {
  await page.goBack();
  // The page then moves forward again, which would cancel another `goBack`.
  await page.waitForFunction(() => history.state);
}

test("treats the browser's back button as the phone's back key", async ({ page }) => {
  await page.goto('about:blank');
  await page.goto('/');
  const phone = page.frameLocator('iframe');
  const premiumTab = phone.getByRole('tab', { name: 'Premium' });
  await expect(premiumTab).toBeVisible();
  await page.getByRole('button', { name: 'Open link' }).click();
  await expect(phone.getByText('Subscribe Now').first()).toBeVisible();
  await goBackInApp(page);
  await expect(premiumTab).toBeVisible();
  await goBackInApp(page);
  await expect(phone.getByRole('main', { name: 'Home screen' })).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});

test.describe('in a window as narrow as a phone', () => {
  test.use({ viewport: { width: 390, height: 844 } });

  test('has the same back button', async ({ page, device }) => {
    await page.goto('about:blank');
    await page.goto('/');
    const premiumTab = page.getByRole('tab', { name: 'Premium' });
    await expect(premiumTab).toBeVisible();
    await device((phone) => phone.links.open('strimzo://plans/'));
    await expect(page.getByText('Subscribe Now').first()).toBeVisible();
    await goBackInApp(page);
    await expect(premiumTab).toBeVisible();
    await goBackInApp(page);
    await expect(page.getByRole('main', { name: 'Home screen' })).toBeVisible();
    await page.goBack();
    await expect(page).toHaveURL('about:blank');
  });
});

test('lets the user scroll by dragging with the mouse', async ({ page }) => {
  await page.goto('/');
  const heading = page.frameLocator('iframe').getByText('All In One Plan');
  const { x, y } = (await heading.boundingBox())!;
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x, y - 200, { steps: 5 });
  await page.mouse.up();
  await expect.poll(async () => (await heading.boundingBox())!.y).toBeLessThan(y - 150);
});
