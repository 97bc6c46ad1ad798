import { expect, test } from './app';

test.use({ entry: 'e2e/pages/OutsideServices.tsx' });

const press = (name: string) => ({ name, exact: true });

test.beforeEach(async ({ page }) => {
  await page.goto('/');
});

test('plays every kind of stream, with its languages', async ({ page, consoleErrors }) => {
  const news = page.getByTestId('news');
  await expect(news).toContainText('video load ["en","hi","en","hi"]');

  await page.getByRole('button', press('Play')).click();
  const video = page.locator('video').first();
  const position = () => video.evaluate((element: HTMLVideoElement) => element.currentTime);
  await expect.poll(position).toBeGreaterThan(0.5);
  await page.getByRole('button', press('Seek')).click();
  await expect(news).toContainText('video seek 5');
  await expect.poll(position).toBeGreaterThan(5);
  const subtitle = () =>
    video.evaluate((element: HTMLVideoElement) =>
      [...element.textTracks].flatMap((track) =>
        [...(track.activeCues ?? [])].map((cue) => (cue as VTTCue).text),
      ),
    );
  await expect.poll(subtitle).toEqual(['The last tram is never on time.']);

  await page.getByRole('button', press('DASH')).click();
  await expect(news).toContainText('video load ["en","hi","en"]');
  await page.getByRole('button', press('File')).click();
  await expect
    .poll(() => video.evaluate((element: HTMLVideoElement) => element.src))
    .toContain('trailer.mp4');
  await expect.poll(position).toBeGreaterThan(0.5);

  await page.getByRole('button', press('Missing')).click();
  await expect(news).toContainText('video error');
  expect(consoleErrors.splice(0).join()).toContain('404');
});

test('lets users without a microphone type what to say', async ({ page }) => {
  // Some browsers have speech recognition that hears nothing and never reports it.
  await page.evaluate(() => Reflect.deleteProperty(window, 'webkitSpeechRecognition'));
  await page.getByRole('button', press('Speak')).click();
  await page.getByLabel('Spoken words').fill('hindi comedy');
  await page.getByRole('button', press('Say')).click();
  // Other services on the page log their events in between.
  const ofSpeech = async () => (await page.getByTestId('news').innerText()).match(/^speech.*\S/gm);
  await expect
    .poll(ofSpeech)
    .toEqual([
      'speech ends',
      'speech result ["hindi comedy"]',
      'speech part ["hindi comedy"]',
      'speech part ["hindi"]',
      'speech starts',
    ]);
});

test("treats a service's sheet as cancelled when the back key closes it", async ({ page, device }) => {
  await page.getByRole('button', press('Google')).click();
  await expect(page.getByRole('dialog', { name: 'Sign in with Google' })).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(page.getByTestId('news')).toContainText('"status":"cancelled"');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
