import type { Page } from '@playwright/test';
import { expect, pressBackKey, test } from './app';
import { button, card, text } from './screen';

test.use({ entry: 'e2e/pages/TitleSections.tsx' });

const PERSON_PATH = 'content/v3.1/mobile/cast/seo/url/people';

const photo = (page: Page, number: number) => button(page, `Photo ${number}`);
const likeButton = (page: Page, likeCount: number) => button(page, `${likeCount} Likes`);

test('shows one season at a time, shortened until the user expands it', async ({ page, device }) => {
  await page.goto('/?title=cloud-kitchen');
  const episode = (season: number, number: number) =>
    page.getByRole('button', { name: new RegExp(`Season ${season}\\s*Episode ${number}\\b`) });
  await expect(episode(1, 5)).toBeVisible();
  await expect(episode(1, 6)).toBeHidden();
  await button(page, 'SEE ALL EPISODES').click();
  await expect(episode(1, 6)).toBeVisible();
  await expect(episode(2, 1)).toBeHidden();
  await button(page, 'SEE ALL EPISODES').click();
  await expect(episode(1, 6)).toBeHidden();

  // Another season also starts with only its first episodes.
  await button(page, 'SEE ALL EPISODES').click();
  await button(page, 'Season 1').click();
  const seasons = page.getByRole('dialog').getByRole('radio');
  await expect(seasons).toHaveText(['Season 1', 'Season 2', 'Season 3']);
  await expect(seasons.first()).toBeChecked();
  await seasons.last().click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(episode(3, 1)).toBeVisible();
  await expect(episode(3, 6)).toBeHidden();
  await expect(episode(1, 1)).toBeHidden();
  await button(page, 'Season 3').click();
  await expect(seasons.last()).toBeChecked();
  await seasons.last().click();
  const events = await device((phone) => phone.analytics.firebase);
  expect(events).toContainEqual(
    expect.objectContaining({
      name: 'season_dropdown_episodes',
      params: expect.objectContaining({ eventAction: '1/showdetail' }),
    }),
  );

  await episode(3, 2).click();
  await expect(page.getByText(/^Plays E2/)).toBeVisible();
});

test('goes back with one press of the back key right after the list of seasons closes', async ({
  page,
  device,
}) => {
  await page.clock.install();
  await page.goto('/?title=cloud-kitchen');
  await button(page, 'Season 1').click();
  const season = page.getByRole('dialog').getByRole('radio').last();
  await expect(season).toBeInViewport();
  await page.clock.pauseAt(Date.now() + 60_000);
  // After two seconds, the list has stopped moving.
  await page.clock.runFor(2000);
  await season.click();
  await page.clock.runFor(400);
  await pressBackKey(device);
  expect(await device((phone) => phone.backKey.exitCount())).toBe(1);
});

test('starts the slideshow at the tapped photo, and pauses it while the user holds a photo', async ({
  page,
  device,
}) => {
  await page.goto('/?title=cloud-kitchen');
  const viewer = page.getByRole('dialog');
  const scene = (number: number) => viewer.getByText(`Cloud Kitchen, scene ${number}`, { exact: true });
  await page.getByText('Photos and Stills').scrollIntoViewIfNeeded();
  await photo(page, 3).click();
  await expect(viewer.getByText(/, scene/)).toBeVisible();
  expect(await scene(1).isVisible()).toBe(false);
  await expect(viewer.getByText('© Strimzo')).toBeVisible();
  await expect(scene(3)).toBeVisible();
  await expect(scene(4)).toBeVisible();

  await page.mouse.move(180, 400);
  await page.mouse.down();
  // If the user weren't holding this photo, the next one would appear after three seconds.
  await page.waitForTimeout(3500);
  await expect(scene(4)).toBeVisible();
  await page.mouse.up();
  await expect(scene(5)).toBeVisible();

  await pressBackKey(device);
  await expect(viewer).toBeHidden();
  await expect(photo(page, 3)).toBeInViewport();
  await photo(page, 1).click();
  await expect(scene(1)).toBeVisible();
  await button(page, 'Close').click();
  await expect(viewer).toBeHidden();
});

test('renders a section that comes into view without scrolling', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 400 });
  await page.goto('/?title=cloud-kitchen');
  await expect(page.getByText('Photos and Stills')).toBeAttached();
  await page.waitForTimeout(2000);
  await expect(photo(page, 1)).toHaveCount(0);
  const titleHeading = page.getByRole('heading', { name: 'Cloud Kitchen', exact: true });
  await titleHeading.evaluate(({ parentElement }) =>
    [...parentElement!.children]
      .slice(0, 4)
      .forEach((section) => ((section as HTMLElement).style.display = 'none')),
  );
  await expect(photo(page, 1)).toBeAttached();
});

test('shows all photos of a title', async ({ page }) => {
  await page.goto('/?title=the-monsoon-ledger');
  await page.getByText('Photos and Stills').scrollIntoViewIfNeeded();
  await button(page, 'See All Photos and Stills').first().click();
  await expect(photo(page, 7)).toBeVisible();
  await photo(page, 7).click();
  // After the last photo, the viewer continues with the first.
  for (const scene of [7, 1])
    await expect(page.getByRole('dialog').getByText(`The Monsoon Ledger, scene ${scene}`)).toBeVisible();
});

test('closes a single photo automatically', async ({ page }) => {
  await page.goto('/?title=the-monsoon-ledger');
  await card(page, 'Harjot Lindqvist').click();
  await button(page, 'Photo of Harjot Lindqvist').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('shortens a long list of cast members until the user expands it', async ({ page }) => {
  await page.goto('/?title=cloud-kitchen');
  const eighthCard = card(page, 'Aaravi Chaturvedi');
  await expect(card(page, 'Revathy Pinto')).toBeVisible();
  await expect(eighthCard).toBeHidden();
  await button(page, 'See All Cast').click();
  await expect(eighthCard).toBeVisible();
  await button(page, 'See Less Cast').click();
  await expect(eighthCard).toBeHidden();
});

test("never shows one person's details on another person's page", async ({ page, server, device }) => {
  await page.goto('/?title=the-monsoon-ledger');
  await card(page, 'Harjot Lindqvist').click();
  await expect(text(page, 'About')).toBeVisible();
  await text(page, 'Saffron Heist').first().click();
  await expect(page.getByRole('heading', { name: 'Saffron Heist' })).toBeVisible();

  const heldResponse = await server.override({ path: PERSON_PATH, hold: true });
  await server.clearRequests();
  await card(page, 'Neel Lindqvist').click();
  await server.waitForRequestTo(PERSON_PATH);
  await expect(text(page, 'About')).toBeHidden();
  await expect(text(page, 'Harjot Lindqvist')).toBeHidden();
  await heldResponse.release();
  await expect(text(page, 'About')).toBeVisible();
  await expect(text(page, 'Neel Lindqvist')).toBeVisible();

  await button(page, 'Back').click();
  await pressBackKey(device);
  await expect(text(page, 'Harjot Lindqvist')).toBeVisible();
  await button(page, 'See All Photos').click();
  await expect(text(page, 'Photos and Stills')).toBeVisible();
  await expect(text(page, 'Harjot Lindqvist')).toBeVisible();
  await photo(page, 7).click();
  await expect(page.getByRole('dialog')).toContainText('Harjot Lindqvist');
  expect(await server.getRequests(PERSON_PATH)).toHaveLength(1);
});

test('opens reviews in the in-app browser or on a page in the app', async ({ page, server, device }) => {
  await page.goto('/?title=the-monsoon-ledger');
  const openReview = (excerpt: string) => page.getByRole('button', { name: excerpt }).click();
  for (const excerpt of ['half a lunch break', 'never been this still', 'an evening well lost']) {
    await openReview(excerpt);
    await page.locator('iframe').waitFor();
    await pressBackKey(device);
  }
  await expect
    .poll(() => device((phone) => phone.inAppBrowser.opened))
    .toEqual([
      expect.stringMatching(/site\/reviews\/.*\/\?isSubscribedFromApp=false$/),
      expect.stringMatching(/site\/reviews\//),
      expect.stringMatching(/site\/reviews\//),
    ]);
  const { body } = await server.waitForRequestTo('content/v2.1/web/analytics/events/update');
  expect(body).toMatchObject({ content_type: 'review', engagement_events_counts: expect.any(String) });

  await openReview('stay for the tea');
  await expect(page.getByRole('heading', { name: 'ReviewDetails' })).toBeVisible();
});

test('asks guests to sign in before they can like a review', async ({ page }) => {
  await page.goto('/?title=cloud-kitchen&users');
  await likeButton(page, 24).click();
  await expect(page.getByText('Please sign in')).toBeVisible();
  await expect(likeButton(page, 24)).toBeVisible();
});

test('lets signed-in users like a review and reply to it', async ({ page }) => {
  await page.goto('/?title=cloud-kitchen&users&signedIn');
  await likeButton(page, 24).click();
  await expect(likeButton(page, 25)).toBeVisible();
  await button(page, 'Replay').first().click();
  await page.getByLabel('Your reply').fill('Me too');
  await button(page, 'Replay').nth(3).click();
  await expect(page.getByLabel('Your reply')).toHaveValue('Me too');
  await button(page, 'See All 9 Replies').click();
  await expect(page.getByRole('dialog').getByText('Dev Malhotra')).toBeVisible();
});
