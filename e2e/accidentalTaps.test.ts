import type { Locator } from '@playwright/test';
import { expect, openHome, pressBackKey, startWithLink, test } from './app';
import { button, card, getCenter, heading, selectedTab, tapRepeatedly, text } from './screen';
import { signIn } from './signIn';

// Users tap again if nothing happens immediately. By then, the app may show something else under their finger.

test("a double tap on a poster doesn't press a button on the page that opens", async ({ page }) => {
  const poster = card(page, 'Palakkad Dalli Ondu Dina').first();
  const whereToWatchButton = (state: { expanded: boolean }) =>
    page.getByRole('button', { name: 'Where to Watch', ...state });
  const cases: [target: Locator, pressedState: Locator][] = [
    [whereToWatchButton({ expanded: true }), whereToWatchButton({ expanded: false })],
    [text(page, /Read more$/), button(page, 'Close')],
    [button(page, 'Dislike').last(), button(page, 'Disliked')],
  ];
  for (const [target, pressedState] of cases) {
    await openHome(page);
    await poster.click();
    // Wait until the element has stopped moving.
    await target.click({ trial: true });
    const { y } = await getCenter(target);
    await button(page, 'Back').click();
    await page.mouse.move(180, 500);
    await page.mouse.wheel(0, (await getCenter(poster)).y - y);
    await expect.poll(async () => Math.abs((await getCenter(poster)).y - y)).toBeLessThan(5);

    await tapRepeatedly(page, await getCenter(poster), target);
    await target.click();
    await expect(pressedState).toBeVisible();
  }
});

test('opens or closes only one page after a double tap', async ({ page, device }) => {
  await startWithLink(page, 'strimzo://plans/');
  const planCard = button(page, /^Mini Pack/);
  await tapRepeatedly(page, await getCenter(planCard.getByText('Subscribe Now')), heading(page, 'Mini Pack'));
  await pressBackKey(device);
  await expect(planCard).toBeVisible();

  for (const link of ['strimzo://movie/film/teesri-ghanti', 'strimzo://movie/film/rayalaseema-rocket'])
    await device((phone, url) => phone.links.open(url), link);
  await expect(heading(page, 'Rayalaseema Rocket')).toBeVisible();
  await tapRepeatedly(page, await getCenter(button(page, 'Back')), heading(page, 'Teesri Ghanti'));
  await button(page, 'Back').click();
  await expect(planCard).toBeVisible();
});

test('keeps the panel open after a double tap on "Sort"', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await tapRepeatedly(page, await getCenter(button(page, 'Sort')), button(page, 'Close'));
  const sortOption = page.getByRole('radio').last();
  await sortOption.click();
  await expect(sortOption).toBeChecked();
});

test('closes only the player after a double tap on its Back button', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, 'movie/film/teesri-ghanti');
  const playButton = button(page, /^(Play(?! video)|Resume)/);
  await playButton.click();
  // The controls stay visible while the film is paused.
  await button(page, 'Pause').click();
  await tapRepeatedly(page, await getCenter(button(page, 'Back')), playButton);
  await button(page, 'Back').click();
  await expect(selectedTab(page)).toBeVisible();
});
