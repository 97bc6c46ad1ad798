import { expect, test } from './app';

test.use({ viewport: { width: 1280, height: 900 } });

test('runs the app in a working phone frame in a wide window', async ({ page, baseURL }) => {
  await page.goto('/');
  const phone = page.frameLocator('iframe');
  await expect(phone.locator('#root')).toContainText(/\w/);
  expect(await phone.locator('html').evaluate(() => [innerWidth, innerHeight])).toEqual([375, 812]);
  const logo = phone.getByLabel('Strimzo home').first();
  await expect
    .poll(() => logo.evaluate((mark) => mark.getBoundingClientRect().top), {
      message: 'below the status bar',
    })
    .toBeGreaterThan(28);

  await page.getByRole('button', { name: 'Home screen' }).click();
  await phone.getByRole('button', { name: 'Open Strimzo' }).click();
  await expect(phone.getByRole('main', { name: 'Home screen' })).toBeHidden();

  // A link in the form in which the app shares it.
  await page.getByLabel('Link').fill(`${baseURL}/site/movie/film/teesri-ghanti?utm_source=android`);
  await page.getByRole('button', { name: 'Open link' }).click();
  await expect(phone.getByRole('heading', { name: 'Teesri Ghanti', exact: true })).toBeVisible();

  await page.getByRole('button', { name: 'Offline' }).click();
  await expect(page.getByRole('button', { name: 'Offline' })).toHaveAttribute('aria-pressed', 'true');
  const request = await phone
    .locator('html')
    .evaluate(() => fetch('/').then(String, (error) => error.message));
  expect(request).toBe('Failed to fetch');
});

test('keeps the clock readable on white pages and on the home screen', async ({ page }) => {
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
