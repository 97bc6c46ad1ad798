import { expect, pressBackKey, test } from './app';
import { expectEnglishSubtitle } from './screen';

test.use({ entry: 'e2e/pages/PlatformModules.tsx' });

const exactly = (name: string) => ({ name, exact: true });

test.beforeEach(async ({ page }) => {
  await page.goto('/');
});

test('plays HLS, DASH and MP4 videos, and reports a missing one', async ({ page, consoleErrors }) => {
  const log = page.getByTestId('log');
  await expect(log).toContainText('video load ["en","hi","en","hi"]');

  await page.getByRole('button', exactly('Play')).click();
  const video = page.locator('video').first();
  const getPosition = () => video.evaluate((element: HTMLVideoElement) => element.currentTime);
  await expect.poll(getPosition).toBeGreaterThan(0.5);
  await page.getByRole('button', exactly('Seek')).click();
  await expect(log).toContainText('video seek 5');
  await expect.poll(getPosition).toBeGreaterThan(5);
  await expectEnglishSubtitle(video);

  await page.getByRole('button', exactly('DASH')).click();
  await expect(log).toContainText('video load ["en","hi","en"]');
  await page.getByRole('button', exactly('File')).click();
  await expect
    .poll(() => video.evaluate((element: HTMLVideoElement) => element.src))
    .toContain('trailer.mp4');
  await expect.poll(getPosition).toBeGreaterThan(0.5);

  await page.getByRole('button', exactly('Missing')).click();
  await expect(log).toContainText('video error');
  expect(consoleErrors.splice(0).join()).toContain('404');
});

test('lets the user type instead of speaking if the browser has no speech recognition', async ({ page }) => {
  // Remove speech recognition, because in some browsers it hears nothing and never reports an error.
  await page.evaluate(() => Reflect.deleteProperty(window, 'webkitSpeechRecognition'));
  await page.getByRole('button', exactly('Speak')).click();
  await page.getByLabel('Spoken words').fill('hindi comedy');
  await page.getByRole('button', exactly('Say')).click();
  // The newest events come first. Other modules on the page log theirs in between.
  const getSpeechEvents = async () => (await page.getByTestId('log').innerText()).match(/^speech.*\S/gm);
  await expect
    .poll(getSpeechEvents)
    .toEqual([
      'speech ends',
      'speech result ["hindi comedy"]',
      'speech part ["hindi comedy"]',
      'speech part ["hindi"]',
      'speech starts',
    ]);
});

test('cancels the Google sign-in when the back key closes its sheet', async ({ page, device }) => {
  await page.getByRole('button', exactly('Google')).click();
  await expect(page.getByRole('dialog', { name: 'Sign in with Google' })).toBeVisible();
  await pressBackKey(device);
  await expect(page.getByTestId('log')).toContainText('"status":"cancelled"');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
