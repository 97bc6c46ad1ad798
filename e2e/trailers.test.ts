import type { Page } from '@playwright/test';
import { expect, clearConsoleErrors, openHome, pressBackKey, startWithLink, test } from './app';
import { button, openMePage, scrollTo } from './screen';

const playPauseButton = (page: Page) => page.getByRole('button', { name: /^(Play|Pause) video$/ });
const nowPlayingHeading = (page: Page) => page.getByRole('heading', { name: 'Now Playing' });
const ANALYTICS_PATH = 'content/v3/mobile/analytics';

async function openTrailerFromHome(page: Page) {
  const rowHeading = page.getByText('Trailers', { exact: true });
  await scrollTo(page, rowHeading);
  await page.getByText('Hemant & Sons', { exact: true }).last().click();
  await expect(nowPlayingHeading(page)).toBeVisible();
}

const openTrailerFromFeed = async (page: Page) => {
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByTestId('feed').getByRole('button', { name: 'Trailer', exact: true }).first().click();
  await expect(nowPlayingHeading(page)).toBeVisible();
};

/** Opens a film that has YouTube videos and one video file, and scrolls to them. Returns their heading. */
async function openFilmWithVideos(page: Page) {
  await startWithLink(page, 'movie/salt-and-signal/a00dfeceeb36f5f1f4ac8c54');
  const videosHeading = page.getByText('More trailers and videos');
  await expect(page.getByRole('heading', { name: 'Salt and Signal' })).toBeVisible();
  await scrollTo(page, videosHeading);
  return videosHeading;
}

test("plays Home's trailers in order until the user chooses one", async ({ page, device, server }) => {
  await openHome(page);
  await device((phone) => (phone.youTube.duration = 8));
  await openTrailerFromHome(page);
  const nowPlaying = page.getByTestId('now-playing');
  await expect(nowPlaying).toContainText(/Hemant & Sons.*Playing next/i);
  await expect(page.getByRole('button', { name: 'Pause video' })).toBeVisible();

  const countdown = page.getByRole('progressbar');
  await expect(countdown).toBeVisible();
  await page.getByRole('button', { name: 'Replay' }).click();
  await expect(countdown).toBeHidden();
  const [nextName, followingName] = await page.getByTestId('trailer').allInnerTexts();
  await expect(nowPlaying).toContainText(nextName);
  await expect(page.getByTestId('trailer').first()).toContainText(followingName);

  await page.getByTestId('trailer').nth(1).click();
  await expect(nowPlaying).not.toContainText(nextName);
  await expect(page.getByRole('button', { name: 'Pause video' })).toBeVisible();

  const events = (await server.getRequests(ANALYTICS_PATH)).map(
    ({ body }) => (body as { event: string }).event,
  );
  expect(events.filter((event) => event.endsWith('trailer_play'))).toEqual(['show_trailer_play']);
  await pressBackKey(device);
  await expect(nowPlayingHeading(page)).toBeHidden();
});

test('skips a trailer that YouTube removed', async ({ page, device }) => {
  await page.goto('/');
  await openTrailerFromFeed(page);
  await expect(playPauseButton(page)).toBeVisible();
  const nextName = await page.getByTestId('trailer').first().innerText();
  await device((phone) => phone.youTube.players.at(-1)!.fail('video_not_found'));
  await expect(page.getByTestId('trailer').filter({ hasText: nextName })).toHaveCount(0);
});

test('plays a trailer on mobile data only when the user taps it', async ({ page, device }) => {
  await page.goto('/?network=cellular');
  await device((phone) => (phone.youTube.duration = 2));
  await openTrailerFromFeed(page);
  await expect(playPauseButton(page)).toHaveAccessibleName('Play video');
  const nextName = await page.getByTestId('trailer').first().innerText();

  await page.getByTestId('trailer').first().click();
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
  await expect(playPauseButton(page)).toHaveAccessibleName('Play video');
  await expect(page.getByTestId('trailer').filter({ hasText: nextName })).toHaveCount(0);
});

test('stops after one trailer if "Next Video" is off', async ({ page, device }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Home' }).click();
  await openMePage(page);
  await button(page, 'Video Playback').click();
  await page.getByRole('switch', { name: 'Next Video: Wifi Only' }).click();
  await pressBackKey(device);
  await pressBackKey(device);
  await device((phone) => (phone.youTube.duration = 2));
  await openTrailerFromFeed(page);
  const nextName = await page.getByTestId('trailer').first().innerText();
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
  await expect(playPauseButton(page)).toHaveAccessibleName('Play video');
  await page.waitForTimeout(1000);
  await expect(page.getByTestId('trailer').first()).toHaveText(nextName);
});

test("doesn't autoplay a film's trailer if trailers are off in the settings", async ({ page, device }) => {
  const openFilm = async () => {
    await device((phone) => phone.links.open('strimzo://movie/salt-and-signal/a00dfeceeb36f5f1f4ac8c54'));
    await expect(page.getByRole('heading', { name: 'Salt and Signal' })).toBeVisible();
  };
  await page.goto('/');
  await openFilm();
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
  await pressBackKey(device);
  await openMePage(page);
  await button(page, 'Video Playback').click();
  await page.getByRole('switch', { name: 'Trailers: Wifi Only' }).click();
  await openFilm();
  await page.waitForTimeout(1000);
  await expect(playPauseButton(page)).toHaveAccessibleName('Play video');
  await playPauseButton(page).click();
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
});

test('autoplays the next trailer only on Wi-Fi', async ({ page, device }) => {
  await page.goto('/');
  await device((phone) => (phone.youTube.duration = 1000));
  await openTrailerFromFeed(page);
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
  const nextTrailer = page.getByTestId('trailer').first();
  const nextName = await nextTrailer.innerText();
  const seekToEnd = () => device((phone) => phone.youTube.players.at(-1)!.seek(999));

  await device((phone) => phone.network.set('cellular'));
  await page.waitForTimeout(500);
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
  await seekToEnd();
  await expect(playPauseButton(page)).toHaveAccessibleName('Play video');
  await page.waitForTimeout(1000);
  await expect(playPauseButton(page)).toHaveAccessibleName('Play video');
  await expect(nextTrailer).toHaveText(nextName);

  await device((phone) => phone.network.set('wifi'));
  await playPauseButton(page).click();
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
  await seekToEnd();
  await expect(nextTrailer).not.toHaveText(nextName);
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
});

test('pauses a trailer when the user leaves the app', async ({ page, device }) => {
  await page.goto('/');
  await openTrailerFromFeed(page);
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
  await device((phone) => phone.app.toBackground());
  await device((phone) => phone.app.toForeground());
  await expect(playPauseButton(page)).toHaveAccessibleName('Play video');
});

test('pauses a trailer while a page opened by a link covers it', async ({ page, device }) => {
  await page.goto('/');
  await openTrailerFromFeed(page);
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
  await device((phone) => phone.links.open('https://www.strimzo.example/profile'));
  await expect(page.getByRole('heading', { name: 'Sign In' })).toBeVisible();
  const coveredPlayButton = page.getByRole('button', { name: 'Play video', includeHidden: true });
  await expect(coveredPlayButton).toHaveCount(1);
  await pressBackKey(device);
  await expect(playPauseButton(page)).toHaveAccessibleName('Pause video');
});

test(
  'plays YouTube videos and video files one after the other',
  { tag: '@main' },
  async ({ page, device, server }) => {
    const videosHeading = await openFilmWithVideos(page);
    await device((phone) => (phone.youTube.duration = 2));
    await page.getByRole('button', { name: 'Salt and Signal | Behind the Scenes' }).click();

    await expect(page.getByTestId('now-playing')).toHaveText(
      /^Salt and Signal\s*movie\s*Curiosity Stream\s*English\s*\d{4}/,
    );
    // The next video, "Song Promo", is a file. While it plays, the list begins with the one after it.
    await expect(page.getByTestId('trailer').first()).toHaveAccessibleName(
      'Salt and Signal | Official Trailer',
    );
    await expect(page.locator('video')).toBeVisible();
    await page.evaluate(() => (document.querySelector('video')!.currentTime = 1e9));
    await expect(page.getByTestId('trailer').first()).toHaveAccessibleName('Salt and Signal | Teaser');
    await expect(page.locator('video')).toBeHidden();
    await page.getByRole('button', { name: 'Salt and Signal | Teaser' }).click();
    await expect(playPauseButton(page)).toBeVisible();

    type AnalyticsEvent = { event: string; details: { formatted_id: string } };
    const events = (await server.getRequests(ANALYTICS_PATH)).map(({ body }) => body as AnalyticsEvent);
    const clicks = events.filter(({ event }) => event === 'movie_details_video_click');
    expect(clicks.map(({ details }) => details.formatted_id)).toEqual([
      expect.stringMatching(/^English_\w{24}$/),
    ]);
    await pressBackKey(device);
    await expect(videosHeading).toBeInViewport();
  },
);

test("returns to the previous trailer after the user plays another film's video", async ({
  page,
  device,
}) => {
  await page.goto('/');
  await openTrailerFromFeed(page);
  await device((phone) => phone.links.open('strimzo://movie/salt-and-signal/a00dfeceeb36f5f1f4ac8c54'));
  const videoCard = button(page, 'Salt and Signal | Behind the Scenes');
  await scrollTo(page, videoCard);
  await videoCard.click();
  const nowPlaying = page.getByTestId('now-playing').filter({ visible: true });
  await expect(nowPlaying).toContainText('Salt and Signal');
  await pressBackKey(device);
  await expect(videoCard).toBeInViewport();
  await pressBackKey(device);
  await expect(nowPlaying).not.toContainText('Salt and Signal');
});

test('continues with the next video if a video file cannot be played', async ({ page, consoleErrors }) => {
  await page.route(/\.mp4/, (route) => route.fulfill({ status: 404 }));
  await openFilmWithVideos(page);
  await page.getByRole('button', { name: 'Salt and Signal | Song Promo' }).click();
  await expect(page.getByText('This video is unavailable at the moment.')).toBeVisible();
  await expect(page.getByTestId('trailer').first()).toHaveAccessibleName('Salt and Signal | Teaser');
  clearConsoleErrors(consoleErrors);
});
