import type { Page } from '@playwright/test';
import { expect, openHome, startWithLink, test, type SampleServer } from './app';
import { button, heading, scrollTo, tab, text } from './screen';
import { signIn } from './signIn';

// Titles that are free on YouTube need no plan, even if other services have them, too.

const VIDEO_ID = 'abcdefghijk';
const FREE_VIDEO_URL = `https://youtu.be/${VIDEO_ID}`;
const PLAYLIST_URL = 'https://www.youtube.com/playlist?list=PLabcdefghijk';

const createWatchOption = (name: string, fields: object) => ({
  provider: { _id: name, name, status: true },
  subscription_type: 'subscription',
  ...fields,
});
const createYouTubeOption = (urls: object) =>
  createWatchOption('YouTube', { subscription_type: 'free', ...urls });
const partnerOption = createWatchOption('ShemarooMe', {
  partner_title_id: 'p1',
  movie_url: 'https://shemaroome.example/watch',
});
const youTubeOption = createYouTubeOption({ movie_url: FREE_VIDEO_URL });
const partnerAndYouTubeOptions = [partnerOption, youTubeOption];

const createTitle = (where_to_watch: object[], fields?: object) => ({
  _id: 'v1',
  strimzo_id: 'v1',
  seo_url: 'doordarshan/v1',
  name: 'Doordarshan Days',
  content_type: 'movie',
  videos_trailers: [{ order: 1, video_url: 'https://www.youtube.com/watch?v=itstrailer0' }],
  where_to_watch,
  ...fields,
});

async function overrideTitle(server: SampleServer, title: object) {
  for (const version of ['v3.1', 'v3.2'])
    await server.override({ path: `content/${version}/mobile/movie/seo/url`, body: { movies: [title] } });
}

async function openTitlePage(page: Page, server: SampleServer, watchOptions: object[], fields?: object) {
  await overrideTitle(server, createTitle(watchOptions, fields));
  await startWithLink(page, 'movie/doordarshan/v1');
  await expect(heading(page, 'Doordarshan Days')).toBeVisible();
}

/** Taps a film with these watch options in Home's "Free Movies" row, then "Play Now". */
async function playFromFreeRow(page: Page, server: SampleServer, watchOptions: object[], startUrl?: string) {
  const movie = createTitle(watchOptions);
  await overrideTitle(server, movie);
  await server.override({
    path: 'content/v2.1/mobile/ranking',
    query: { section: 'widget_free_movies' },
    body: { rank: [{ movie }] },
  });
  await openHome(page, startUrl);
  await scrollTo(page, text(page, 'Free Movies'));
  await text(page, movie.name).click();
  await button(page, 'Play Now').click();
}

const videoPlayer = (page: Page, id: string) => page.getByTestId(`video ${id}`);
const youTubeCard = (page: Page) => button(page, /YouTube/);

for (const [kind, urls, content_type] of [
  ['a film', { movie_url: `https://m.youtube.com/watch?app=desktop&v=${VIDEO_ID}` }, 'movie'],
  ['a short film', { movie_url: `https://youtube.com/shorts/${VIDEO_ID}?feature=share` }, 'short_film'],
  ['a series', { show_url: `https://youtu.be/${VIDEO_ID}` }, 'web-series'],
] as const)
  test(`plays the free YouTube video of ${kind} on its page`, async ({ page, server }) => {
    await openTitlePage(page, server, [createYouTubeOption(urls)], { content_type });
    await expect(videoPlayer(page, VIDEO_ID)).toBeVisible();
    await expect(text(page, 'Where to Watch')).toBeHidden();
  });

test('opens YouTube for a free playlist', async ({ page, server, device }) => {
  const getOpenedLink = () => device((phone) => phone.inAppBrowser.opened.at(-1));
  await openTitlePage(page, server, [createYouTubeOption({ show_url: PLAYLIST_URL })], {
    content_type: 'tv-shows',
  });
  await expect(videoPlayer(page, 'itstrailer0')).toBeVisible();
  await youTubeCard(page).click();
  await expect.poll(getOpenedLink).toBe(PLAYLIST_URL);
});

test('opens YouTube for a free video that cannot be embedded', async ({ page, server, device }) => {
  const getOpenedLink = () => device((phone) => phone.inAppBrowser.opened.at(-1));
  const movie_url = `https://www.youtube.com/live/${VIDEO_ID}`;
  await openTitlePage(page, server, [createYouTubeOption({ movie_url })]);
  await expect(videoPlayer(page, VIDEO_ID)).toBeVisible();
  await device((phone) => phone.youTube.players.at(-1)!.fail('embed_not_allowed'));
  await expect(videoPlayer(page, 'itstrailer0')).toBeVisible();
  await youTubeCard(page).click();
  await expect.poll(getOpenedLink).toBe(movie_url);
});

test('opens the free YouTube video of a film, even if a plan also includes the film', async ({
  page,
  server,
  device,
}) => {
  const getOpenedLinks = () => device((phone) => phone.inAppBrowser.opened);
  const rent = { subscription_type: 'rent', price: '₹149' };
  const lumora = createWatchOption('Lumora', { movie_url: 'https://lumora.example/watch', ...rent });
  await openTitlePage(page, server, [...partnerAndYouTubeOptions, lumora]);
  await expect(button(page, /Subscribe to Watch/)).toBeVisible();
  await expect(text(page, 'More options to watch')).toBeInViewport();
  await expect(button(page, /Lumora/)).toContainText('₹149');
  await text(page, 'More options to watch').click();
  await expect(button(page, /Lumora/)).toBeHidden();
  await text(page, 'More options to watch').click();
  await youTubeCard(page).click();
  await expect.poll(getOpenedLinks).toEqual([FREE_VIDEO_URL]);

  await playFromFreeRow(page, server, partnerAndYouTubeOptions);
  await expect.poll(getOpenedLinks).toEqual([FREE_VIDEO_URL]);
});

test('"Play Now" plays a free film even on mobile data', async ({ page, server }) => {
  await playFromFreeRow(page, server, [youTubeOption], '/?network=cellular');
  await expect(videoPlayer(page, VIDEO_ID)).toBeVisible();
  await expect(button(page, 'Pause video')).toBeVisible();
});

test('plays a free episode without a plan, even if the other episodes need one', async ({ page, server }) => {
  const episodes = [
    { strimzo_id: 'e1', name: 'The Antenna', season_number: 1, episode_number: 1 },
    { strimzo_id: 'e2', name: 'The Mast', season_number: 1, episode_number: 2 },
  ];
  const freeEpisode = {
    ...episodes[0],
    where_to_watch: [createYouTubeOption({ show_url: FREE_VIDEO_URL })],
  };
  const seriesFields = { content_type: 'show', episodes: [freeEpisode, episodes[1]] };
  await openTitlePage(page, server, [partnerOption], seriesFields);
  await scrollTo(page, text(page, /The Mast/));
  await text(page, /The Mast/).click();
  await expect(text(page, 'Subscribe to play this episode.')).toBeVisible();
  await text(page, /The Antenna/).click();
  await expect(videoPlayer(page, VIDEO_ID)).toBeVisible();
});

for (const plan of [undefined, 'strimzo_mini'])
  test(`"Watch free" shows ${plan ? 'subscribers' : 'guests'} the service where the title is free`, async ({
    page,
    server,
  }) => {
    if (plan) await signIn(page, server, { plan });
    for (const { watchOptions, serviceName } of [
      { watchOptions: partnerAndYouTubeOptions, serviceName: 'YouTube' },
      { watchOptions: [{ ...partnerOption, subscription_type: 'free' }], serviceName: 'ShemarooMe' },
    ]) {
      const movie = createTitle(watchOptions);
      await overrideTitle(server, movie);
      await server.override({ path: 'content/v2.1/mobile/re/filter/foryou', body: { result: [movie] } });
      const rank = [{ content_type: 'movie', movie }];
      await server.override({ path: 'content/v2.1/mobile/ranking', body: { rank } });
      for (const pressWatchFree of [
        () => page.getByTestId('featured-carousel').getByRole('button', { name: 'Watch free' }).click(),
        async () => {
          await tab(page, 'For You').click();
          await page.getByTestId('feed').getByRole('button', { name: 'Watch free' }).click();
        },
      ]) {
        await openHome(page);
        await pressWatchFree();
        await expect(heading(page, 'Doordarshan Days')).toBeVisible();
        await expect(button(page, `Watch Now, ${serviceName}, Free`)).toBeInViewport();
      }
    }
  });

for (const platform of ['android', 'ios'])
  test(`shows subscribers other ways to watch a title that their plan includes (${platform})`, async ({
    page,
    server,
  }) => {
    await signIn(page, server, { plan: 'strimzo_max' });
    await overrideTitle(server, createTitle(partnerAndYouTubeOptions));
    await startWithLink(page, 'movie/doordarshan/v1', `&platform=${platform}`);
    await expect(button(page, /^Play(?! video)/)).toBeVisible();
    await scrollTo(page, youTubeCard(page));
    await expect(text(page, 'More options to watch')).toBeVisible();
  });
