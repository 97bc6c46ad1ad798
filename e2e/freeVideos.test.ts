import type { Page } from '@playwright/test';
import { expect, openHome, startWithLink, test, type SampleServer } from './app';
import { button, heading, scrollTo, tab, text } from './screen';
import { signIn } from './signIn';

// Titles that are free on YouTube can be watched there, whichever other services have them.

const VIDEO = 'abcdefghijk';
const LIST = 'https://www.youtube.com/playlist?list=PLabcdefghijk';

const service = (name: string, more: object) => ({
  provider: { _id: name, name, status: true },
  subscription_type: 'subscription',
  ...more,
});
const onYouTube = (link: object) => service('YouTube', { subscription_type: 'free', ...link });
const FREE_VIDEO_URL = `https://youtu.be/${VIDEO}`;
const withPartner = [
  service('ShemarooMe', { partner_title_id: 'p1', movie_url: 'https://shemaroome.example/watch' }),
  onYouTube({ movie_url: FREE_VIDEO_URL }),
];

const film = (where_to_watch: object[], more: object = {}) => ({
  ...{
    _id: 'v1',
    strimzo_id: 'v1',
    seo_url: 'doordarshan/v1',
    name: 'Doordarshan Days',
    content_type: 'movie',
  },
  videos_trailers: [{ order: 1, video_url: 'https://www.youtube.com/watch?v=itstrailer0' }],
  where_to_watch,
  ...more,
});

async function serve(server: SampleServer, title: object) {
  for (const version of ['v3.1', 'v3.2'])
    await server.override({ path: `content/${version}/mobile/movie/seo/url`, body: { movies: [title] } });
}

/** Opens the page of a title with these services. */
async function open(page: Page, server: SampleServer, ...title: Parameters<typeof film>) {
  await serve(server, film(...title));
  await startWithLink(page, 'movie/doordarshan/v1');
  await expect(heading(page, 'Doordarshan Days')).toBeVisible();
}

/** Presses "Play Now" on a film with these services in Home's row of free films. */
async function playFromFreeRow(page: Page, server: SampleServer, services: object[], address?: string) {
  const movie = film(services);
  await serve(server, movie);
  await server.override({
    path: 'content/v2.1/mobile/ranking',
    query: { section: 'widget_free_movies' },
    body: { rank: [{ movie }] },
  });
  await openHome(page, address);
  await scrollTo(page, text(page, 'Free Movies'));
  await text(page, movie.name).click();
  await button(page, 'Play Now').click();
}

const videoOnTop = (page: Page, id: string) => page.getByTestId(`video ${id}`);
const youTubeCard = (page: Page) => button(page, /YouTube/);

for (const [kind, link, content_type] of [
  ['a film', { movie_url: `https://m.youtube.com/watch?app=desktop&v=${VIDEO}` }, 'movie'],
  ['a short film', { movie_url: `https://youtube.com/shorts/${VIDEO}?feature=share` }, 'short_film'],
  ['a series', { show_url: `https://youtu.be/${VIDEO}` }, 'web-series'],
] as const)
  test(`plays ${kind} that is free on YouTube on its own page`, async ({ page, server }) => {
    await open(page, server, [onYouTube(link)], { content_type });
    await expect(videoOnTop(page, VIDEO)).toBeVisible();
    await expect(text(page, 'Where to Watch')).toBeHidden();
  });

test('opens playlists and non-embeddable videos on YouTube itself', async ({ page, server, device }) => {
  const opened = () => device((phone) => phone.inAppBrowser.opened.at(-1));
  await open(page, server, [onYouTube({ show_url: LIST })], { content_type: 'tv-shows' });
  await expect(videoOnTop(page, 'itstrailer0')).toBeVisible();
  await youTubeCard(page).click();
  await expect.poll(opened).toBe(LIST);

  const movie_url = `https://www.youtube.com/live/${VIDEO}`;
  await open(page, server, [onYouTube({ movie_url })]);
  await expect(videoOnTop(page, VIDEO)).toBeVisible();
  await device((phone) => phone.youTube.players.at(-1)!.fail('embed_not_allowed'));
  await expect(videoOnTop(page, 'itstrailer0')).toBeVisible();
  await youTubeCard(page).click();
  await expect.poll(opened).toBe(movie_url);
});

test('requires no plan for a film that is free elsewhere', async ({ page, server, device }) => {
  const opened = () => device((phone) => phone.inAppBrowser.opened);
  const rent = { subscription_type: 'rent', price: '₹149' };
  const elsewhere = service('Lumora', { movie_url: 'https://lumora.example/watch', ...rent });
  await open(page, server, [...withPartner, elsewhere]);
  await expect(button(page, /Subscribe to Watch/)).toBeVisible();
  await expect(text(page, 'More options to watch')).toBeInViewport();
  await expect(button(page, /Lumora/)).toContainText('₹149');
  await text(page, 'More options to watch').click();
  await expect(button(page, /Lumora/)).toBeHidden();
  await text(page, 'More options to watch').click();
  await youTubeCard(page).click();
  await expect.poll(opened).toEqual([FREE_VIDEO_URL]);

  // "Play Now" in the row of free films opens the free video too.
  await playFromFreeRow(page, server, withPartner);
  await expect.poll(opened).toEqual([FREE_VIDEO_URL]);
});

test('plays a free film on "Play Now", even if trailers don\'t autoplay', async ({ page, server }) => {
  await playFromFreeRow(page, server, [onYouTube({ movie_url: FREE_VIDEO_URL })], '/?network=cellular');
  await expect(videoOnTop(page, VIDEO)).toBeVisible();
  await expect(button(page, 'Pause video')).toBeVisible();
});

test('plays a free episode without a plan, even though the other episodes need one', async ({
  page,
  server,
}) => {
  const episodes = [
    { strimzo_id: 'e1', name: 'The Antenna', season_number: 1, episode_number: 1 },
    { strimzo_id: 'e2', name: 'The Mast', season_number: 1, episode_number: 2 },
  ];
  const free = { ...episodes[0], where_to_watch: [onYouTube({ show_url: FREE_VIDEO_URL })] };
  const more = { content_type: 'show', episodes: [free, episodes[1]] };
  await open(page, server, withPartner.slice(0, 1), more);
  await scrollTo(page, text(page, /The Mast/));
  await text(page, /The Mast/).click();
  await expect(text(page, 'Subscribe to play this episode.')).toBeVisible();
  await text(page, /The Antenna/).click();
  await expect(videoOnTop(page, VIDEO)).toBeVisible();
});

for (const plan of [undefined, 'strimzo_mini'])
  test(`marks free titles as free on cards and slides, and names their service (plan: ${plan})`, async ({
    page,
    server,
  }) => {
    const atPartner = { partner_title_id: 'p1', movie_url: 'https://shemaroome.example/watch' };
    const freeAtPartner = [service('ShemarooMe', { ...atPartner, subscription_type: 'free' })];
    if (plan) await signIn(page, server, { plan });
    for (const [services, name] of [
      [withPartner, 'YouTube'],
      [freeAtPartner, 'ShemarooMe'],
    ] as const) {
      const movie = film(services);
      await serve(server, movie);
      await server.override({ path: 'content/v2.1/mobile/re/filter/foryou', body: { result: [movie] } });
      const rank = [{ content_type: 'movie', movie }];
      await server.override({ path: 'content/v2.1/mobile/ranking', body: { rank } });
      for (const press of [
        () => page.getByTestId('featured-carousel').getByRole('button', { name: 'Watch free' }).click(),
        async () => {
          await tab(page, 'For You').click();
          await page.getByTestId('feed').getByRole('button', { name: 'Watch free' }).click();
        },
      ]) {
        await openHome(page);
        await press();
        await expect(heading(page, 'Doordarshan Days')).toBeVisible();
        await expect(button(page, `Watch Now, ${name}, Free`)).toBeInViewport();
      }
    }
  });

for (const platform of ['android', 'ios'])
  test(`keeps other services visible with the biggest plan on ${platform}`, async ({ page, server }) => {
    await signIn(page, server, { plan: 'strimzo_max' });
    await serve(server, film(withPartner));
    await startWithLink(page, 'movie/doordarshan/v1', `&platform=${platform}`);
    await expect(button(page, /^Play(?! video)/)).toBeVisible();
    await scrollTo(page, youTubeCard(page));
    await expect(text(page, 'More options to watch')).toBeVisible();
  });
