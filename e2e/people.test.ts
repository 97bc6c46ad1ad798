import type { Page } from '@playwright/test';
import { expect, clearConsoleErrors, pressBackKey, startWithLink, test } from './app';
import { button, card, expectLines, heading, text } from './screen';

const PERSON_PATH = 'content/v3.1/mobile/cast/seo/url/people';
const pressFirst = (page: Page, name: string | RegExp) => button(page, name).first().click();

test('goes back through the films and people that the user opened', async ({ page, device }) => {
  await startWithLink(page, 'movie/saffron-heist');
  await text(page, 'Cast').scrollIntoViewIfNeeded();
  await card(page, 'Harjot Lindqvist').first().click();
  await expect(text(page, 'About')).toBeVisible();
  // A double click must open the film only once.
  await card(page, 'Orbit for Two').first().dblclick();
  await expect(heading(page, 'Orbit for Two')).toBeVisible();

  await pressBackKey(device);
  await expect(text(page, 'About')).toBeVisible();
  await pressFirst(page, 'See All Movies & TV Shows');
  await expect(heading(page, 'Movies And Shows')).toBeVisible();
  await card(page, 'Kohra 47').first().click();
  await expect(heading(page, 'Kohra 47')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Movies And Shows')).toBeVisible();
  await pressBackKey(device);
  await expect(text(page, 'About')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Saffron Heist')).toBeVisible();
  // The page keeps its scroll position.
  await expect(text(page, 'Cast')).toBeInViewport();
  await text(page, 'Crew').scrollIntoViewIfNeeded();
  await card(page, 'Nandita Okonjo').click();
  await expect(text(page, 'About')).toBeVisible();
  await expect(text(page, 'Cinematographer')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Saffron Heist')).toBeVisible();
  await pressBackKey(device);
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
});

test("shows all of a person's details", async ({ page, server, device }) => {
  const { results } = await server.fetchResponseTo({
    path: PERSON_PATH,
    query: { seoUrl: 'harjot-lindqvist' },
  });
  const [{ born_on, movies, shows, popular_for, news }] = results;
  // Series follow the films. Keep only four films, so that some series are among the first ten.
  movies.splice(4);
  await server.override({ path: PERSON_PATH, body: { results } });
  const getFirstTenNames = (entries: Record<string, { name: string }>[]) =>
    entries.slice(0, 10).map(({ movie, show }) => (movie ?? show).name);
  await startWithLink(page, 'people/harjot-lindqvist');
  await pressFirst(page, /Read more/);
  await expect(page.getByRole('dialog')).toContainText('he is known for quiet roles in loud films');
  await pressBackKey(device);
  await expectLines(page, [
    ...['Harjot Lindqvist', 'Actor', `Born : 23 Sept  ${born_on.slice(0, 4)}`],
    ...['Movies & TV Shows', ...getFirstTenNames([...movies, ...shows])],
    ...['Popular For', ...getFirstTenNames(popular_for), 'Photos', 'News'],
    ...news.map(({ title }: { title: string }) => title),
  ]);
  await pressFirst(page, 'Photo 2');
  // The viewer changes photos automatically, so read the text only once.
  await expect(page.getByRole('dialog')).toBeVisible();
  expect(await page.getByRole('dialog').innerText()).toContain('Harjot Lindqvist between two takes');
});

test('shows only the person from the latest link', async ({ page, server, device }) => {
  await page.goto('/');
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.links.open('strimzo://people/harjot-lindqvist'));
  await expect(text(page, 'Harjot Lindqvist')).toBeVisible();

  const heldResponse = await server.override({ path: PERSON_PATH, hold: true, times: 1 });
  await device((phone) => phone.links.open('https://www.strimzo.example/people/aaravi-okonjo'));
  await expect(text(page, 'Harjot Lindqvist')).toBeHidden();
  // The response arrives after another person's page has opened.
  await device((phone) => phone.links.open('strimzo://people/neel-lindqvist'));
  await expect(text(page, 'Neel Lindqvist')).toBeVisible();
  await heldResponse.release();
  await expect(text(page, 'Neel Lindqvist')).toBeVisible();
  await expect(text(page, 'Aaravi Okonjo')).toBeHidden();
  const personRequests = await server.getRequests(PERSON_PATH);
  expect(personRequests.map(({ query }) => query.seoUrl)).toEqual([
    'harjot-lindqvist',
    'aaravi-okonjo',
    'neel-lindqvist',
  ]);
});

test("offers to retry if a person's page fails to load", async ({ page, server, device, consoleErrors }) => {
  const outage = await server.override({ path: PERSON_PATH, status: 500 });
  await page.goto('/');
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.links.open('strimzo://people/neel-lindqvist'));
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await outage.undo();
  await pressFirst(page, 'Try Again');
  await expect(text(page, 'Neel Lindqvist')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});
