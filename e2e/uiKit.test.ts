import { expect, clearConsoleErrors, pressBackKey, test } from './app';

test.use({ entry: 'e2e/pages/UiKit.tsx' });
test.beforeEach(async ({ page }) => {
  await page.goto('/');
});

test('lets the user leave a page that fails to render', async ({ page, device, consoleErrors }) => {
  await page.getByRole('button', { name: 'Page that fails to render' }).click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  expect(consoleErrors.splice(0).join()).toContain('This page cannot be rendered');

  await page.getByRole('button', { name: 'Back To Home' }).click();
  await expect(page.getByText('Something went wrong')).toBeHidden();
  await page.getByRole('button', { name: 'Page that fails to render' }).click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  clearConsoleErrors(consoleErrors);

  await pressBackKey(device);
  expect(await device((phone) => phone.backKey.exitCount())).toBe(1);
  // Leaving makes the page render once more, and it fails again.
  await expect.poll(() => consoleErrors.splice(0).join()).toContain('This page cannot be rendered');
});

test('"Back To Home" renders Home again if Home itself failed', async ({ page, consoleErrors }) => {
  await page.getByRole('button', { name: 'Break this page' }).click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await page.getByRole('button', { name: 'Back To Home' }).click();
  await expect(page.getByRole('heading', { name: 'The UI kit' })).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('shows a banner while the phone is offline, unless the user closes it', async ({ page, device }) => {
  const banner = page.getByText('Could not connect to the internet. Please check your network.');
  await expect(page.getByRole('heading', { name: 'The UI kit' })).toBeVisible();
  await expect(banner).toBeHidden();

  await device((phone) => phone.network.set('none'));
  await expect(banner).toBeInViewport({ ratio: 1 });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(banner).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).last().click();
  await expect(banner).toBeHidden();

  await device((phone) => phone.network.set('cellular'));
  await device((phone) => phone.network.set('none'));
  await expect(banner).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(banner).toBeHidden();
});

test('reports each tap on "Try Again", but the error only once', async ({ page, device }) => {
  await page.getByRole('button', { name: 'Page with an error' }).click();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByText('Tried 1 times')).toBeVisible();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByText('Here is the content')).toBeVisible();

  const events = await device((phone) => phone.analytics.firebase);
  expect(events.filter(({ name }) => name === 'Oops_Something_went_wrong')).toHaveLength(1);
  expect(events.filter(({ name }) => name === 'error_retry_click')).toMatchObject([
    { params: { eventAction: 'kiterror' } },
    { params: { eventAction: 'kiterror' } },
  ]);

  await page.getByRole('button', { name: 'Back', exact: true }).last().click();
  await expect(page.getByRole('heading', { name: 'The UI kit' })).toBeVisible();
});

test('reports a retry only if the user taps "Try Again"', async ({ page, device }) => {
  await device((phone) => phone.network.set('none'));
  await page.getByRole('button', { name: 'Page with an error' }).click();
  await device((phone) => phone.network.set('wifi'));
  await expect(page.getByText('Tried 1 times')).toBeVisible();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect
    .poll(() => device((phone) => phone.analytics.firebase.map(({ name }) => name)))
    .toContain('error_retry_click');
  const events = await device((phone) => phone.analytics.firebase);
  expect(events.filter(({ name }) => name === 'error_retry_click')).toHaveLength(1);
});

test('reports each scroll to the end of an article', async ({ page, device }) => {
  await page.getByRole('button', { name: 'Article page' }).click();
  await page.getByText('Scroll to the end').hover();
  await page.mouse.wheel(0, 3000);
  const getImpressions = () =>
    device((phone) => phone.analytics.firebase.filter(({ name }) => name === 'widget_impression'));
  await expect
    .poll(async () => (await getImpressions())[0])
    .toMatchObject({
      params: { eventAction: 'NewsDetails/Alsoread', eventLabel: 'algo/news/A quiet week/n1' },
    });
  await page.mouse.wheel(0, -5);
  await page.waitForTimeout(100);
  await page.mouse.wheel(0, -600);
  await page.waitForTimeout(100);
  expect(await getImpressions()).toHaveLength(1);
  await page.mouse.wheel(0, 3000);
  await expect.poll(async () => (await getImpressions()).length).toBe(2);
});

test('shows an error instead of opening a link that is not a web page', async ({ page, device }) => {
  await page.getByRole('button', { name: 'Unsupported link' }).click();
  const banner = page.getByRole('alert');
  await expect(banner).toHaveText('Failed to open content, please try again later.');
  await expect(banner).toBeHidden();
  await page.getByRole('button', { name: 'Web page', exact: true }).click();
  await expect.poll(() => device((phone) => phone.inAppBrowser.opened)).toEqual(['https://www.example.com']);
});

test('lets the user press "Clear" inside a disabled button', async ({ page }) => {
  // Playwright treats everything inside a disabled button as disabled.
  await page.getByRole('button', { name: 'Clear', exact: true }).first().click({ force: true });
  await expect(page.getByRole('alert')).toHaveText('Cleared');
});

test("replaces the subscribe button in Home's header with the user's plan", async ({ page }) => {
  const subscribeButton = page.getByRole('button', { name: 'SUBSCRIBE' });
  await expect(subscribeButton).toBeVisible();
  await page.getByRole('button', { name: 'Free trial' }).click();
  await expect(page.getByText('6 DAYS TO GO')).toBeVisible();
  await page.getByRole('button', { name: 'Paid plan' }).click();
  await expect(subscribeButton).toBeHidden();
  await page.getByRole('button', { name: 'Strimzo Gold' }).click();
  await expect(page.getByRole('heading', { name: 'MySubscription' })).toBeVisible();
});
