import type { Page } from '@playwright/test';
import { expect, openHome, startWithLink, test } from './app';
import { button, openMePage, scrollTo } from './screen';

const player = (page: Page) => page.getByRole('button', { name: /^(Play|Pause) video$/ });
const heading = (page: Page) => page.getByRole('heading', { name: 'Now Playing' });
const ANALYTICS = 'content/v3/mobile/analytics';

async function openFromHome(page: Page) {
  const row = page.getByText('Trailers', { exact: true });
  await scrollTo(page, row);
  await page.getByText('Hemant & Sons', { exact: true }).last().click();
  await expect(heading(page)).toBeVisible();
}

const openFromFeed = async (page: Page) => {
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByRole('button', { name: 'Trailer', exact: true }).first().click();
  await expect(heading(page)).toBeVisible();
};

/** Opens a film with videos on YouTube and a video file. */
async function openTitleVideos(page: Page) {
  await startWithLink(page, 'movie/salt-and-signal/a00dfeceeb36f5f1f4ac8c54');
  const strip = page.getByText('More trailers and videos');
  await expect(page.getByRole('heading', { name: 'Salt and Signal' })).toBeVisible();
  await scrollTo(page, strip);
  return strip;
}

test("plays Home's trailers one after the other, and any of them on a tap", async ({
  page,
  device,
  server,
}) => {
  await openHome(page);
  await device((phone) => (phone.youTube.duration = 8));
  await openFromHome(page);
  const titles = page.getByTestId('now-playing');
  await expect(titles).toContainText(/Hemant & Sons.*Playing next/i);
  await expect(page.getByRole('button', { name: 'Pause video' })).toBeVisible();

  const countdown = page.getByRole('progressbar');
  await expect(countdown).toBeVisible();
  await page.getByRole('button', { name: 'Replay' }).click();
  await expect(countdown).toBeHidden();
  const [next, later] = await page.getByTestId('trailer').allInnerTexts();
  await expect(titles).toContainText(next);
  await expect(page.getByTestId('trailer').first()).toContainText(later);

  await page.getByTestId('trailer').nth(1).click();
  await expect(titles).not.toContainText(next);
  await expect(page.getByRole('button', { name: 'Pause video' })).toBeVisible();

  const events = (await server.requests(ANALYTICS)).map(({ body }) => (body as { event: string }).event);
  expect(events.filter((event) => event.endsWith('trailer_play'))).toEqual(['show_trailer_play']);
  await device((phone) => phone.backKey.press());
  await expect(heading(page)).toBeHidden();
});

test('skips a trailer that YouTube has removed', async ({ page, device }) => {
  await page.goto('/');
  await openFromFeed(page);
  await expect(player(page)).toBeVisible();
  const next = await page.getByTestId('trailer').first().innerText();
  await device((phone) => phone.youTube.players.at(-1)!.fail('video_not_found'));
  await expect(page.getByTestId('trailer').filter({ hasText: next })).toHaveCount(0);
});

test('autoplays nothing on mobile data, and plays only a single trailer on a tap', async ({
  page,
  device,
}) => {
  await page.goto('/?network=cellular');
  await device((phone) => (phone.youTube.duration = 2));
  await openFromFeed(page);
  await expect(player(page)).toHaveAccessibleName('Play video');
  const first = await page.getByTestId('trailer').first().innerText();

  await page.getByTestId('trailer').first().click();
  await expect(player(page)).toHaveAccessibleName('Pause video');
  await expect(player(page)).toHaveAccessibleName('Play video');
  await expect(page.getByTestId('trailer').filter({ hasText: first })).toHaveCount(0);
});

test('plays only the trailer that was tapped if the user has switched off "Next Video"', async ({
  page,
  device,
}) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Home' }).click();
  await openMePage(page);
  await button(page, 'Video Playback').click();
  await page.getByRole('switch', { name: 'Next Video: Wifi Only' }).click();
  await device((phone) => phone.backKey.press());
  await device((phone) => phone.backKey.press());
  await device((phone) => (phone.youTube.duration = 2));
  await openFromFeed(page);
  const next = await page.getByTestId('trailer').first().innerText();
  await expect(player(page)).toHaveAccessibleName('Pause video');
  await expect(player(page)).toHaveAccessibleName('Play video');
  await page.waitForTimeout(1000);
  await expect(page.getByTestId('trailer').first()).toHaveText(next);
});

test('does not autoplay the trailer of a film if "Trailers" is off', async ({ page, device }) => {
  const openFilm = async () => {
    await device((phone) => phone.links.open('strimzo://movie/salt-and-signal/a00dfeceeb36f5f1f4ac8c54'));
    await expect(page.getByRole('heading', { name: 'Salt and Signal' })).toBeVisible();
  };
  await page.goto('/');
  await openFilm();
  await expect(player(page)).toHaveAccessibleName('Pause video');
  await device((phone) => phone.backKey.press());
  await openMePage(page);
  await button(page, 'Video Playback').click();
  await page.getByRole('switch', { name: 'Trailers: Wifi Only' }).click();
  await openFilm();
  await page.waitForTimeout(1000);
  await expect(player(page)).toHaveAccessibleName('Play video');
  await player(page).click();
  await expect(player(page)).toHaveAccessibleName('Pause video');
});

test('finishes a running trailer after the loss of Wi-Fi, but starts no other by itself', async ({
  page,
  device,
}) => {
  await page.goto('/');
  await device((phone) => (phone.youTube.duration = 1000));
  await openFromFeed(page);
  await expect(player(page)).toHaveAccessibleName('Pause video');
  const next = page.getByTestId('trailer').first();
  const name = await next.innerText();
  const seeToItsEnd = () => device((phone) => phone.youTube.players.at(-1)!.seek(999));

  await device((phone) => phone.network.set('cellular'));
  await page.waitForTimeout(500);
  await expect(player(page)).toHaveAccessibleName('Pause video');
  await seeToItsEnd();
  await expect(player(page)).toHaveAccessibleName('Play video');
  await page.waitForTimeout(1000);
  await expect(player(page)).toHaveAccessibleName('Play video');
  await expect(next).toHaveText(name);

  await device((phone) => phone.network.set('wifi'));
  await player(page).click();
  await expect(player(page)).toHaveAccessibleName('Pause video');
  await seeToItsEnd();
  await expect(next).not.toHaveText(name);
  await expect(player(page)).toHaveAccessibleName('Pause video');
});

test('pauses a trailer when the user leaves the app', async ({ page, device }) => {
  await page.goto('/');
  await openFromFeed(page);
  await expect(player(page)).toHaveAccessibleName('Pause video');
  await device((phone) => phone.app.toBackground());
  await device((phone) => phone.app.toForeground());
  await expect(player(page)).toHaveAccessibleName('Play video');
});

test('pauses a trailer while a link covers its page', async ({ page, device }) => {
  await page.goto('/');
  await openFromFeed(page);
  await expect(player(page)).toHaveAccessibleName('Pause video');
  await device((phone) => phone.links.open('https://www.strimzo.example/profile'));
  await expect(page.getByRole('heading', { name: 'Sign In' })).toBeVisible();
  const covered = page.getByRole('button', { name: 'Play video', includeHidden: true });
  await expect(covered).toHaveCount(1);
  await device((phone) => phone.backKey.press());
  await expect(player(page)).toHaveAccessibleName('Pause video');
});

test(
  "plays a title's videos from the tapped one on, whatever site they are on",
  { tag: '@main' },
  async ({ page, device, server }) => {
    const strip = await openTitleVideos(page);
    await device((phone) => (phone.youTube.duration = 2));
    await page.getByRole('button', { name: 'Salt and Signal | Behind the Scenes' }).click();

    await expect(page.getByTestId('now-playing')).toHaveText(
      /^Salt and Signal\s*movie\s*Curiosity Stream\s*English\s*\d{4}/,
    );
    // The next video is a file.
    await expect(page.getByTestId('trailer').first()).toHaveAccessibleName(
      'Salt and Signal | Official Trailer',
    );
    await expect(page.locator('video')).toBeVisible();
    await page.evaluate(() => (document.querySelector('video')!.currentTime = 1e9));
    await expect(page.getByTestId('trailer').first()).toHaveAccessibleName('Salt and Signal | Teaser');
    await expect(page.locator('video')).toBeHidden();
    await page.getByRole('button', { name: 'Salt and Signal | Teaser' }).click();
    await expect(player(page)).toBeVisible();

    type Event = { event: string; details: { formatted_id: string } };
    const events = (await server.requests(ANALYTICS)).map(({ body }) => body as Event);
    const clicks = events.filter(({ event }) => event === 'movie_details_video_click');
    expect(clicks.map(({ details }) => details.formatted_id)).toEqual([
      expect.stringMatching(/^English_\w{24}$/),
    ]);
    await device((phone) => phone.backKey.press());
    await expect(strip).toBeInViewport();
  },
);

test("plays a film's own videos over an open trailer, and returns to that trailer", async ({
  page,
  device,
}) => {
  await page.goto('/');
  await openFromFeed(page);
  await device((phone) => phone.links.open('strimzo://movie/salt-and-signal/a00dfeceeb36f5f1f4ac8c54'));
  const ownVideo = button(page, 'Salt and Signal | Behind the Scenes');
  await scrollTo(page, ownVideo);
  await ownVideo.click();
  const titles = page.getByTestId('now-playing').filter({ visible: true });
  await expect(titles).toContainText('Salt and Signal');
  await device((phone) => phone.backKey.press());
  await expect(ownVideo).toBeInViewport();
  await device((phone) => phone.backKey.press());
  await expect(titles).not.toContainText('Salt and Signal');
});

test('reports a video file that cannot be played, and continues with the next one', async ({
  page,
  consoleErrors,
}) => {
  await page.route(/\.mp4/, (route) => route.fulfill({ status: 404 }));
  await openTitleVideos(page);
  await page.getByRole('button', { name: 'Salt and Signal | Song Promo' }).click();
  await expect(page.getByText('This video is unavailable at the moment.')).toBeVisible();
  await expect(page.getByTestId('trailer').first()).toHaveAccessibleName('Salt and Signal | Teaser');
  consoleErrors.length = 0;
});
