import { expect, test } from './app';
import { button } from './screen';

test.use({ entry: 'e2e/pages/FullScreenPlayer.tsx', viewport: { width: 812, height: 375 } });

test('finds TVs, and casts to one until the user disconnects it', async ({ page, device }) => {
  // The app starts in portrait, as on phones.
  await page.setViewportSize({ width: 375, height: 812 });
  await page.goto('/');
  await page.setViewportSize({ width: 812, height: 375 });
  await button(page, 'Cast to a TV').click();
  await expect(button(page, 'Living room TV')).toBeVisible();
  await expect(page.getByText('Kitchen speaker')).toBeHidden();

  await device((phone) => phone.cast.setReceivers([]));
  await expect(page.getByText('Searching device to cast..')).toBeVisible();
  await expect(page.getByText('No device found !')).toBeVisible();
  await button(page, 'Try Again').click();
  await expect(page.getByText('Searching device to cast..')).toBeVisible();
  await expect(page.getByText('No device found !')).toBeVisible();
  const tv = { deviceId: 'tv', friendlyName: 'Bedroom TV', capabilities: ['VideoOut'] };
  await device((phone, receiver) => phone.cast.setReceivers([receiver]), tv);

  await button(page, 'Bedroom TV').click();
  await device((phone) => phone.cast.progress(15, 60));
  await expect(page.getByRole('progressbar')).toBeVisible();
  await button(page, 'Disconnect TV').click();
  await button(page, 'Activate Strimzo app on TV').click();
  await expect(page.getByRole('heading', { name: 'TVLogin' })).toBeVisible();
  expect(await device((phone) => phone.orientation.locked())).toBe('portrait');
});
