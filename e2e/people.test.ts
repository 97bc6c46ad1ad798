import type { Page } from '@playwright/test';
import { expect, startWithLink, test } from './app';
import { button, card, expectLines, heading, getCardName, text } from './screen';

const PERSON = 'content/v3.1/mobile/cast/seo/url/people';
const press = (page: Page, name: string | RegExp) => button(page, name).first().click();

test('leads from a film to a person, to another film, and all the way back', async ({ page, device }) => {
  const back = () => device((phone) => phone.backKey.press());
  await startWithLink(page, 'movie/saffron-heist');
  await text(page, 'Cast').scrollIntoViewIfNeeded();
  await card(page, 'Harjot Lindqvist').first().click();
  await expect(text(page, 'About')).toBeVisible();
  // The second click lands before the next page appears.
  await card(page, 'Orbit for Two').first().dblclick();
  await expect(heading(page, 'Orbit for Two')).toBeVisible();

  await back();
  await expect(text(page, 'About')).toBeVisible();
  await press(page, 'See All Movies & TV Shows');
  await expect(heading(page, 'Movies And Shows')).toBeVisible();
  await card(page, 'Kohra 47').first().click();
  await expect(heading(page, 'Kohra 47')).toBeVisible();
  await back();
  await expect(heading(page, 'Movies And Shows')).toBeVisible();
  await back();
  await expect(text(page, 'About')).toBeVisible();
  await back();
  await expect(heading(page, 'Saffron Heist')).toBeVisible();
  // The page keeps its scroll position.
  await expect(text(page, 'Cast')).toBeInViewport();
  // Crew members have pages, too.
  await text(page, 'Crew').scrollIntoViewIfNeeded();
  await card(page, 'Nandita Okonjo').click();
  await expect(text(page, 'About')).toBeVisible();
  await expect(text(page, 'Cinematographer')).toBeVisible();
  await back();
  await expect(heading(page, 'Saffron Heist')).toBeVisible();
  await back();
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
});

test('shows all photos of the open film, even after a visit to another one', async ({ page, device }) => {
  await startWithLink(page, 'movie/saffron-heist');
  await text(page, 'Similar Movies').scrollIntoViewIfNeeded();
  const similar = text(page, 'Similar Movies').locator('xpath=following::*[@role="button"][.//img]').first();
  const name = await getCardName(similar);
  await similar.click();
  await expect(heading(page, name)).toBeVisible();
  await expect(text(page, 'Critics reviews')).toBeVisible();
  await device((phone) => phone.backKey.press());

  await expect(heading(page, 'Saffron Heist')).toBeVisible();
  await text(page, 'Photos and Stills').scrollIntoViewIfNeeded();
  await press(page, 'See All Photos and Stills');
  await expect(heading(page, 'Photos and Stills')).toBeVisible();
  await expect(text(page, 'Saffron Heist')).toBeVisible();
  await press(page, 'Photo 7');
  await expect(page.getByText('Saffron Heist, scene 7')).toBeVisible();
  await press(page, 'Close');

  // A link opens another film above the photos of this one.
  await device((phone) => phone.links.open('strimzo://movie/the-monsoon-ledger'));
  await expect(heading(page, 'The Monsoon Ledger')).toBeVisible();
  await text(page, 'Photos and Stills').scrollIntoViewIfNeeded();
  await press(page, 'See All Photos and Stills');
  await expect(text(page, 'The Monsoon Ledger')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, 'The Monsoon Ledger')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, 'Photos and Stills')).toBeVisible();
  await expect(text(page, 'Saffron Heist')).toBeVisible();
});

test('shows everything known about a person on their page', async ({ page, server, device }) => {
  const { results } = await server.fetchResponseTo({ path: PERSON, query: { seoUrl: 'harjot-lindqvist' } });
  const [{ born_on, movies, shows, popular_for, news }] = results;
  // Series follow the films. Keep only four films, so that some series are among the first ten.
  movies.splice(4);
  await server.override({ path: PERSON, body: { results } });
  const names = (rows: Record<string, { name: string }>[]) =>
    rows.slice(0, 10).map(({ movie, show }) => (movie ?? show).name);
  await startWithLink(page, 'people/harjot-lindqvist');
  await press(page, /Read more/);
  await expect(page.getByRole('dialog')).toContainText('he is known for quiet roles in loud films');
  await device((phone) => phone.backKey.press());
  await expectLines(page, [
    ...['Harjot Lindqvist', 'Actor', `Born : 23 Sept  ${born_on.slice(0, 4)}`],
    ...['Movies & TV Shows', ...names([...movies, ...shows])],
    ...['Popular For', ...names(popular_for), 'Photos', 'News'],
    ...news.map(({ title }: { title: string }) => title),
  ]);
  await press(page, 'Photo 2');
  // The viewer moves on by itself, so read the text only once.
  await expect(page.getByRole('dialog')).toBeVisible();
  expect(await page.getByRole('dialog').innerText()).toContain('Harjot Lindqvist between two takes');
});

test("shows a link's person, never the previous one", async ({ page, server, device }) => {
  await page.goto('/');
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.links.open('strimzo://people/harjot-lindqvist'));
  await expect(text(page, 'Harjot Lindqvist')).toBeVisible();

  const slow = await server.override({ path: PERSON, hold: true, times: 1 });
  await device((phone) => phone.links.open('https://www.strimzo.example/people/aaravi-okonjo'));
  await expect(text(page, 'Harjot Lindqvist')).toBeHidden();
  // The answer arrives when another person's page is open.
  await device((phone) => phone.links.open('strimzo://people/neel-lindqvist'));
  await expect(text(page, 'Neel Lindqvist')).toBeVisible();
  await slow.release();
  await expect(text(page, 'Neel Lindqvist')).toBeVisible();
  await expect(text(page, 'Aaravi Okonjo')).toBeHidden();
  const asked = await server.requests(PERSON);
  expect(asked.map(({ query }) => query.seoUrl)).toEqual([
    'harjot-lindqvist',
    'aaravi-okonjo',
    'neel-lindqvist',
  ]);
});

test('offers to retry the page of a person if it fails to load', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const broken = await server.override({ path: PERSON, status: 500 });
  await page.goto('/');
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.links.open('strimzo://people/neel-lindqvist'));
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await broken.undo();
  await press(page, 'Try Again');
  await expect(text(page, 'Neel Lindqvist')).toBeVisible();
  consoleErrors.length = 0;
});
