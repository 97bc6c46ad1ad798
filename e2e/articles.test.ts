import type { Page } from '@playwright/test';
import { interviews, listicles, news, reviews } from '../sample-server/catalogue/editorial.mjs';
import { actors, filmmakers, toPersonRecord } from '../sample-server/catalogue/people.mjs';
import { toShortTitleRecord, titles } from '../sample-server/catalogue/titles.mjs';
import {
  expect,
  clearConsoleErrors,
  openHome,
  pressBackKey,
  releaseLateResponse,
  SITE,
  startWithLink,
  test,
  type SampleServer,
  type ReceivedRequest,
} from './app';
import { button, expectLines, heading, scrollTo, text } from './screen';

const WIDGET_LIST_PATH = 'content/v2.1/mobile/widget/list';
const RANKING_PATH = 'content/v2.1/mobile/ranking';
const NEWS_PATH = 'content/v3/mobile/news/seo/url';
const REVIEW_PATH = 'content/v2/web/review/seo/url';
const LISTICLE_PATH = 'content/v3/mobile/listicle/seo/url';
const LISTICLE_LIST_PATH = 'content/v3/mobile/listicle/list';
const MORE_ARTICLES_PATH = 'content/v3.1/web/article';
const NEWS_ROOM_PATH = 'content/v3.1/mobile/recommend/v1.3/news/source/content/home';

type NewsRecord = { title: string; source: { name: string }; canonical_url?: string };
type Credit = { role_name?: string; cast?: { name: string }; crew?: { name: string } };
type ListedTitle = {
  name: string;
  strimzo_rating: number;
  short_synopsis: string;
  casts: Credit[];
  crews: Credit[];
};

/** Opens Home with only the widget of this section: "News", "Interviews", "Reviews" or "Listicles". */
async function openHomeWithWidget(page: Page, server: SampleServer, section: string) {
  const widget = { title: 'To read', section, template_name: `${section.toLowerCase()}_widget` };
  await server.override({ path: WIDGET_LIST_PATH, body: { result: [{ active: [widget] }] } });
  // Remove Home's cached widgets, because it would show those instead. Sandboxed iframes have no storage to clear.
  await page.addInitScript(() => {
    if (window === window.top) localStorage.clear();
  });
  await openHome(page);
}

const ARTICLE_CLICK_EVENT = /^(news|interview|review|listicle)_click$/;
const NEWS_HEADLINE = / gets another season/;
/** Unlike `heading`, this also finds subheadings, and matches part of the name. */
const headingContaining = (page: Page, name: string | RegExp) => page.getByRole('heading', { name });
const reviewCards = (page: Page) => page.getByRole('button', { name: / review: / }).filter({ visible: true });
const goBack = (page: Page) => page.getByLabel('Back').last().click();

async function expectClickAndRelatedArticles(server: SampleServer, clickEvent: string, kind: string) {
  const getClickEvents = async () =>
    (await server.getRequests('content/v3/mobile/analytics'))
      .map(({ body }) => (body as { event: string }).event)
      .filter((event) => ARTICLE_CLICK_EVENT.test(event));
  await expect.poll(getClickEvents).toEqual([clickEvent]);
  const getKinds = async () =>
    (await server.getRequests(MORE_ARTICLES_PATH)).map(({ query }) => query.content_type);
  await expect.poll(async () => [...new Set(await getKinds())]).toEqual([kind]);
}

test('opens a news story from Home, with captions, a video and related news', async ({
  page,
  server,
  device,
}) => {
  await openHomeWithWidget(page, server, 'News');
  const getLines = ({ rank }: { rank: { news: NewsRecord }[] }) =>
    rank.flatMap(({ news }) => [news.title, news.source.name]);
  const latestNews = await server.fetchResponseTo({
    path: RANKING_PATH,
    query: { section: 'News', limit: '5' },
  });
  await expectLines(page, getLines(latestNews));
  await page.getByText(NEWS_HEADLINE).first().click();
  await expect(headingContaining(page, NEWS_HEADLINE)).toBeVisible();
  await expect(page.getByText('What we know so far')).toBeVisible();
  await expect(page.getByText(/^\S.*  •  Published on \d+ \w{3} \d{4}$/)).toBeVisible();
  const { content } = (await server.fetchResponseTo(await server.waitForRequestTo(NEWS_PATH))).results[0];
  const captions = content.flatMap(({ caption }: { caption?: string }) => caption ?? []);
  expect(captions).toHaveLength(2);
  await expectLines(page, captions);
  await expect(page.locator('img[src*="/stills/"]')).toBeVisible();
  await button(page, 'Play video').click();
  await expect(button(page, 'Pause video')).toBeVisible();
  const relatedNews = await server.fetchResponseTo(await server.waitForRequestTo(MORE_ARTICLES_PATH));
  await expectLines(page, ['Also read', ...getLines(relatedNews)]);
  await page.getByRole('button', { name: 'Share' }).click();
  await expect
    .poll(() => device((phone) => phone.shares.at(-1)?.message))
    .toMatch(/ gets another season.* \n .*\/news\/.*-gets-another-season/);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await goBack(page);
  await expect(headingContaining(page, NEWS_HEADLINE)).toBeHidden();
  await expectClickAndRelatedArticles(server, 'news_click', 'news');
});

test('opens an interview from Home', async ({ page, server }) => {
  await openHomeWithWidget(page, server, 'Interviews');
  await page
    .getByText(/A good pause costs nothing/)
    .first()
    .click();
  await expect(headingContaining(page, /A good pause costs nothing/)).toBeVisible();
  await expect(page.getByText('In their own words')).toBeVisible();
  await expectClickAndRelatedArticles(server, 'interview_click', 'interviews');
});

test('opens a review from Home, and the series from the review', async ({ page, server }) => {
  await openHomeWithWidget(page, server, 'Reviews');
  await page.getByText(/^Raat Pali review/).click();
  await expect(headingContaining(page, /^Raat Pali review/)).toBeVisible();
  await expect(page.getByLabel('4 out of 5')).toBeVisible();
  await page.getByRole('button', { name: 'More options to watch' }).click();
  await expect(page.getByRole('button', { name: /^Watch Now, / }).first()).toBeVisible();
  await page
    .getByRole('button', { name: /^Raat Pali/ })
    .last()
    .click();
  await expect(headingContaining(page, 'Raat Pali')).toBeVisible();
  await expectClickAndRelatedArticles(server, 'review_click', 'reviews');
});

test('opens a listicle from Home, and keeps its watchlist buttons up to date', async ({ page, server }) => {
  // Our own listicles open on the web if they have a permalink. Remove it, so that this one opens in the app.
  const listicleResponse = await server.fetchResponseTo({ path: LISTICLE_LIST_PATH });
  const listicle = { ...listicleResponse.result[0], permalink: '' };
  await server.override({
    path: RANKING_PATH,
    query: { section: 'Listicles' },
    body: { rank: [{ listicle }] },
  });
  await openHomeWithWidget(page, server, 'Listicles');
  await page.getByText(listicle.name).click();
  const [{ movie }] = listicle.list;
  const joinNames = (credits: Credit[]) => credits.map(({ cast, crew }) => (cast ?? crew)!.name).join(', ');
  await expectLines(
    page,
    listicle.list.slice(0, 3).flatMap(({ movie: title }: { movie: ListedTitle }, index: number) => {
      const getCrewNames = (role: string) =>
        joinNames(title.crews.filter(({ role_name }) => role_name === role));
      const writers = getCrewNames('Writer');
      return [
        `${index + 1}. ${title.name}`,
        title.strimzo_rating.toFixed(1),
        `Cast - ${joinNames(title.casts)}`,
        `Director - ${getCrewNames('Director')}`,
        ...(writers ? [`Writer - ${writers}`] : []),
        title.short_synopsis,
      ];
    }),
  );
  await page.getByRole('button', { name: 'Add to watchlist' }).first().click();
  await expect(page.getByRole('button', { name: 'Remove from watchlist' })).toBeVisible();
  await page.getByText(`1. ${movie.name}`).click();
  await page.getByRole('button', { name: 'Watchlist, added' }).click();
  await goBack(page);
  await expect(page.getByRole('button', { name: 'Remove from watchlist' })).toBeHidden();
  await expectClickAndRelatedArticles(server, 'listicle_click', 'listicles');
});

test('numbers the people and titles in a listicle without counting duplicates', async ({ page, server }) => {
  const people = [...actors.slice(0, 9), filmmakers[0]];
  const [firstPerson, secondPerson, ...otherPeople] = people.map((person) => ({
    [person.crewRole ? 'crew' : 'cast']: toPersonRecord(person),
  }));
  const multiServiceFilm = titles.find(({ name }) => name === 'Kempu Gulabi')!;
  const [firstTitle, secondTitle] = [multiServiceFilm, titles[0]].map((title) => ({
    movie: toShortTitleRecord(title),
  }));
  const readListicleHeadings = async (list: object[]) => {
    const listicle = { strimzo_id: 'ten', seo_url: 'ten/ten', name: 'Ten to remember', list };
    await server.override({ path: RANKING_PATH, body: { rank: [{ listicle }] } });
    await server.override({ path: LISTICLE_PATH, body: { result: [listicle] } });
    await openHomeWithWidget(page, server, 'Listicles');
    await page.getByText(listicle.name).click();
    await expect(page.getByText(/^1\. /)).toBeVisible();
    return page.getByText(/^\d+\. /).allInnerTexts();
  };
  const prependNumbers = (names: string[]) => names.map((name, index) => `${index + 1}. ${name}`);
  expect(await readListicleHeadings([firstPerson, secondPerson, ...otherPeople])).toEqual(
    prependNumbers(people.map(({ name }) => name)),
  );
  expect(
    await readListicleHeadings([firstPerson, firstTitle, secondPerson, firstTitle, secondTitle]),
  ).toEqual(prependNumbers([people[0].name, firstTitle.movie.name, people[1].name, secondTitle.movie.name]));
  const { name, profession, short_bio } = toPersonRecord(people[0]);
  await expectLines(page, [`1. ${name}`, profession.join(' • '), short_bio]);
  await text(page, 'Watch Options').click();
  for (const { provider } of multiServiceFilm.where_to_watch)
    await expect(text(page, provider.name)).toBeVisible();
  await button(page, 'Close').click();
  await text(page, `3. ${people[1].name}`).click();
  await expect(text(page, 'About')).toBeVisible();
  await expect(text(page, people[1].name)).toBeVisible();
});

test("returns from a review to the same place on the title's page", async ({ page, server }) => {
  await startWithLink(page, 'movie/film/teesri-ghanti');
  await expect(headingContaining(page, 'Teesri Ghanti')).toBeVisible();
  const review = page.getByText(/^Teesri Ghanti review: /).first();
  await scrollTo(page, review);
  const headline = await review.innerText();
  const heldResponse = await server.override({ path: REVIEW_PATH, hold: true });
  await review.click();
  // The headline comes from the card, so it appears before the text has loaded.
  await expect(headingContaining(page, headline)).toBeVisible();
  await heldResponse.release();
  await expect(page.getByText('What works, and what does not')).toBeVisible();
  await goBack(page);
  await expect(review).toBeInViewport();
});

test('shows where to watch a film or series when a link opens its review', async ({ page, server }) => {
  for (const [kind, label] of [
    ['movies', 'Movie'],
    ['shows', 'Show'],
  ]) {
    const { headline, seo_url } = reviews.find((review) => kind in review)!;
    await startWithLink(page, `review/${seo_url}`);
    await expect(headingContaining(page, headline)).toBeVisible();
    const { result } = await server.fetchResponseTo({ path: REVIEW_PATH, query: { seoUrl: seo_url } });
    const [title] = result[0][kind];
    const details = `${label} • ${title.primary_language.name} • ${title.release_year}`;
    await expectLines(page, [title.name, details, title.short_synopsis, 'More options to watch']);
    await button(page, 'More options to watch').click();
    for (const { provider } of title.where_to_watch)
      await expect(button(page, new RegExp(`^Watch Now, ${provider.name}`))).toBeVisible();
  }
});

test('opens links in an article without running its scripts', async ({ page, server, device }) => {
  await openHomeWithWidget(page, server, 'News');
  const { results } = await server.fetchResponseTo({ path: NEWS_PATH, query: { seoUrl: 'x' } });
  expect(results, 'an unknown URL has no story').toEqual([]);
  const filmUrl = `${SITE}movie/tin-drum-cinema/x`;
  const html = `<p>See <a href="${filmUrl}?utm_source=news">the film</a>, <a href="${SITE}people/harjot-lindqvist">the actor</a>, <a href="https://paper.example/story">the paper</a>
    and <a href="javascript:window.hasRun = true">this</a><img src="x" onerror="window.hasRun = true">
    <script>window.hasRun = true</script></p>`;
  await server.override({
    path: NEWS_PATH,
    body: {
      results: [
        {
          title: 'A story',
          content: [
            { type: 'paragraph', content: html },
            {
              type: 'twitter',
              content: '<blockquote><a href="https://posts.example/7">A post</a></blockquote>',
            },
          ],
        },
      ],
    },
  });
  await page.getByText(NEWS_HEADLINE).first().click();
  await page.getByRole('link', { name: 'this' }).click();
  await page.getByRole('link', { name: 'the paper' }).click();
  await expect
    .poll(() => device((phone) => phone.inAppBrowser.opened))
    .toEqual(['https://paper.example/story']);
  expect(await page.evaluate(() => 'hasRun' in window)).toBe(false);

  await pressBackKey(device);
  await page.getByRole('link', { name: 'posts.example/7' }).click();
  await expect
    .poll(() => device((phone) => phone.inAppBrowser.opened.at(-1)))
    .toBe('https://posts.example/7');
  await pressBackKey(device);
  await page.getByRole('link', { name: 'the film' }).click();
  const { query } = await server.waitForRequestTo('content/v3.1/mobile/movie/seo/url');
  expect(query.seoUrl).toBe('tin-drum-cinema/x');
  await pressBackKey(device);
  await page.getByRole('link', { name: 'the actor' }).click();
  await expect(text(page, 'About')).toBeVisible();
  await pressBackKey(device);
  await expect(page.getByRole('link', { name: 'the film' })).toBeVisible();
});

test('opens an "Also read" article on top of the current one', async ({ page, server }) => {
  await openHomeWithWidget(page, server, 'Reviews');
  await page.getByText(/^Raat Pali review/).click();
  await page.getByText('Also read', { exact: true }).scrollIntoViewIfNeeded();
  const otherReviews = reviews.filter(({ headline }) => !headline.startsWith('Raat Pali')).slice(0, 8);
  await expect(reviewCards(page)).toContainText(otherReviews.map(({ headline }) => headline));
  // Some reviews open on the web instead.
  const review = otherReviews.find(({ is_open_in_webview }) => !is_open_in_webview)!;
  await page.getByText(review.headline, { exact: true }).last().click();
  await expect(headingContaining(page, review.headline)).toBeVisible();
  const { query } = await server.waitForRequestTo(REVIEW_PATH);
  expect(query.seoUrl).toBe(review.seo_url);
  await goBack(page);
  await expect(headingContaining(page, /^Raat Pali review/)).toBeVisible();
});

test('offers to retry an article that fails to load', async ({ page, server, consoleErrors }) => {
  await openHomeWithWidget(page, server, 'News');
  const outage = await server.override({ path: NEWS_PATH, status: 500 });
  await page.getByText(NEWS_HEADLINE).first().click();
  await expect(headingContaining(page, NEWS_HEADLINE)).toBeVisible();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await outage.undo();
  await page.getByText('Try Again').click();
  await expect(page.getByText('What we know so far')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('opens an interview from the full list', async ({ page, server }) => {
  await openHomeWithWidget(page, server, 'Interviews');
  await expect(text(page, 'Interview')).toHaveCount(5);
  await page.getByText('See All').click();
  await expect(headingContaining(page, 'Interviews')).toBeVisible();
  await expectLines(
    page,
    interviews.map((interview: { headline: string }) => interview.headline),
  );
  // Some of the other interviews open on the web.
  const [, , { headline }] = interviews;
  await text(page, headline).click();
  await expect(headingContaining(page, headline)).toBeVisible();
  await expect(page.getByText('In their own words')).toBeVisible();
});

test('opens a listicle on the web from the full list', async ({ page, server, device }) => {
  await openHomeWithWidget(page, server, 'Listicles');
  await page.getByText('See All').click();
  await expect(headingContaining(page, 'Strimzo Lists')).toBeVisible();
  const listicleRecords = listicles as { name: string; permalink: string }[];
  await expectLines(
    page,
    listicleRecords.map((list) => list.name),
  );
  const lastListicle = listicleRecords.at(-1)!;
  await text(page, lastListicle.name).click();
  await expect
    .poll(() => device((phone) => phone.inAppBrowser.opened))
    .toEqual([expect.stringContaining(lastListicle.permalink)]);
});

test('keeps loading a list of articles after failures, without gaps or duplicates', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openHomeWithWidget(page, server, 'Reviews');
  const listOutage = await server.override({ path: NEWS_ROOM_PATH, status: 500 });
  await page.getByText('See All').click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await listOutage.undo();
  await page.getByText('Try Again').click();
  const cards = reviewCards(page);
  await expect(cards).toContainText(reviews.slice(0, 10).map(({ headline }) => headline));

  const getPageNumbers = (requests: ReceivedRequest[]) =>
    requests.map(({ body }) => (body as { page: number }).page);
  const nextPageOutage = await server.override({ path: NEWS_ROOM_PATH, status: 500 });
  const scrollToEnd = async () => {
    await page.mouse.move(180, 500);
    // The list retries when the user returns to its end.
    await page.mouse.wheel(0, -2000);
    await page.waitForTimeout(200);
    await page.mouse.wheel(0, 2000);
  };
  await expect(async () => {
    await scrollToEnd();
    expect(getPageNumbers(await server.getRequests(NEWS_ROOM_PATH))).toContain(2);
  }).toPass();
  await nextPageOutage.undo();
  await expect(cards.first()).toBeAttached();
  await expect(async () => {
    await scrollToEnd();
    expect(getPageNumbers(await server.getRequests(NEWS_ROOM_PATH))).toContain(3);
  }).toPass();
  await expect.poll(() => cards.count()).toBeGreaterThan(10);
  const reviewIndexes = (await cards.allTextContents()).map((cardText) =>
    reviews.findIndex(({ headline }) => cardText.includes(headline)),
  );
  expect(reviewIndexes).toEqual([...reviewIndexes.keys()]);
  clearConsoleErrors(consoleErrors);
});

const publisherPill = (page: Page) => page.getByRole('button', { name: 'Masala Reel', exact: true });

test('shows only articles by the chosen publisher, even after loading more', async ({ page, server }) => {
  const pill = publisherPill(page);
  const loadNextPage = async (source: string) => {
    await page.mouse.move(180, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 3000);
      const bodies = (await server.getRequests(NEWS_ROOM_PATH)).map(({ body }) => body);
      expect(bodies).toContainEqual(expect.objectContaining({ content_type: 'review', source, page: 2 }));
    }).toPass();
    await page.mouse.wheel(0, -9000);
  };

  await openHomeWithWidget(page, server, 'Reviews');
  await page.getByText('See All').click();
  await expect(text(page, 'DailyQuill').first()).toBeVisible();
  // The next unfiltered page is still loading when the user chooses a publisher.
  const heldResponse = await server.override({ path: NEWS_ROOM_PATH, hold: true, times: 1 });
  await loadNextPage('');
  await pill.click();
  await expect(pill).toHaveAttribute('aria-selected', 'true');
  await expect(text(page, 'DailyQuill')).toHaveCount(0);
  await expect(text(page, 'Masalareel')).not.toHaveCount(0);
  await releaseLateResponse(page, heldResponse);
  await loadNextPage('MR');
  await expect(text(page, 'DailyQuill')).toHaveCount(0);
  await pill.click();
  await expect(pill).toHaveAttribute('aria-selected', 'false');
  await expect(text(page, 'DailyQuill')).not.toHaveCount(0);
});

test('keeps the chosen publisher when the user returns from an article', async ({ page, server }) => {
  const pill = publisherPill(page);
  await openHomeWithWidget(page, server, 'News');
  await page.getByText('See All').click();
  await pill.click();
  await expect(text(page, 'DailyQuill')).toHaveCount(0);
  const publisherNews = (news as NewsRecord[]).filter(({ source }) => source.name === 'Masalareel');
  await expectLines(
    page,
    publisherNews.map(({ title }) => title),
  );
  const story = publisherNews.find(({ canonical_url }) => !canonical_url)!;
  await text(page, story.title).click();
  await expect(headingContaining(page, story.title)).toBeVisible();
  await goBack(page);
  await expect(pill).toHaveAttribute('aria-selected', 'true');
});

for (const section of ['News', 'Reviews'])
  test(`retries the next page of ${section} automatically, with pauses between attempts`, async ({
    page,
    server,
    consoleErrors,
  }) => {
    await openHomeWithWidget(page, server, section);
    const heldResponse = await server.override({ path: NEWS_ROOM_PATH, hold: true });
    await page.getByText('See All').click();
    await server.waitForRequestTo(NEWS_ROOM_PATH);
    const outage = await server.override({ path: NEWS_ROOM_PATH, status: 503, delay: 300 });
    await server.clearRequests();
    await heldResponse.release();
    const countRequests = async () => (await server.getRequests(NEWS_ROOM_PATH)).length;

    await page.mouse.move(180, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 3000);
      await expect.poll(countRequests, { timeout: 1000 }).toBeGreaterThan(0);
    }).toPass();
    await expect(page.getByText('The rest of the list is taking a while to load.')).toBeVisible();
    await page.waitForTimeout(2000);
    expect(await countRequests()).toBeLessThan(3);

    await outage.undo();
    const getMaxScrollHeight = () =>
      page.evaluate(() => Math.max(...[...document.querySelectorAll('div')].map((div) => div.scrollHeight)));
    const heightBefore = await getMaxScrollHeight();
    await expect.poll(getMaxScrollHeight).toBeGreaterThan(heightBefore);
    clearConsoleErrors(consoleErrors);
  });

test.describe('a listicle', () => {
  test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

  test("opens the critics' reviews when the user taps a title's rating", async ({
    page,
    server,
    consoleErrors,
  }) => {
    const { result } = await server.fetchResponseTo({ path: LISTICLE_LIST_PATH });
    await page.goto(`/?page=ListicleDetails&seoUrl=${result[0].seo_url}`);
    const ratingButton = button(page, /Strimzo Rating$/).first();
    await ratingButton.click();
    await expect(heading(page, 'Reviews')).toBeVisible();
    const { movie, show } = result[0].list[0];
    const score = (movie ?? show).critics_score.toFixed(1);
    await expect(text(page, 'Critics Score').locator('..')).toHaveText(`${score}Critics Score`);
    await expect(text(page, 'Screen Almanac').first()).toBeVisible();
    const { query } = await server.waitForRequestTo(`content/v3/mobile/review/${(movie ?? show).id}/list`);
    expect(query).toEqual({ page: '1', limit: '20' });
    await server.waitForRequestTo(`content/v3.1/mobile/${movie ? `movie/${movie.id}` : `show/${show.id}`}`);

    await button(page, 'Back').click();
    await server.override({ path: 'content/v3/mobile/review/:id/list', body: { result: [] } });
    await server.override({ path: 'content/v3/mobile/review/:id/list', status: 500, times: 1 });
    await ratingButton.click();
    await button(page, 'Try Again').click();
    await expect(page.getByText('Sorry, we are working to get reviews for', { exact: false })).toBeVisible();
    clearConsoleErrors(consoleErrors);
  });
});
