import type { Locator } from '@playwright/test';
import { expect, openHome, startWithLink, test } from './app';
import { button, card, heading, middleOf, openTab, tapQuickly, text } from './screen';
import { signIn } from './signIn';

// People tap once more when nothing happens at once. By then, something else can lie there.

test('a second, quick tap on a poster presses nothing on the page of the film', async ({ page }) => {
  const poster = card(page, 'Palakkad Dalli Ondu Dina').first();
  const whereToWatch = (expanded: boolean) => page.getByRole('button', { name: 'Where to Watch', expanded });
  const places: [there: Locator, whenPressed: Locator][] = [
    [whereToWatch(true), whereToWatch(false)],
    [text(page, /Read more$/), button(page, 'Close')],
    [button(page, 'Dislike').last(), button(page, 'Disliked')],
  ];
  for (const [there, whenPressed] of places) {
    await openHome(page);
    await poster.click();
    // Waits until it stands still.
    await there.click({ trial: true });
    const { y } = await middleOf(there);
    await button(page, 'Back').click();
    await page.mouse.move(180, 500);
    await page.mouse.wheel(0, (await middleOf(poster)).y - y);
    await expect.poll(async () => Math.abs((await middleOf(poster)).y - y)).toBeLessThan(5);

    await tapQuickly(page, await middleOf(poster), there);
    await there.click();
    await expect(whenPressed).toBeVisible();
  }
});

test('a second, quick tap opens and closes no further page', async ({ page, device }) => {
  await startWithLink(page, 'strimzo://plans/');
  const plan = button(page, /^Mini Pack/);
  await tapQuickly(page, await middleOf(plan.getByText('Subscribe Now')), heading(page, 'Mini Pack'));
  await device((phone) => phone.backKey.press());
  await expect(plan).toBeVisible();

  for (const name of ['teesri-ghanti', 'rayalaseema-rocket'])
    await device((phone, film) => phone.links.open(`strimzo://movie/film/${film}`), name);
  await expect(heading(page, 'Rayalaseema Rocket')).toBeVisible();
  await tapQuickly(page, await middleOf(button(page, 'Back')), heading(page, 'Teesri Ghanti'));
  await button(page, 'Back').click();
  await expect(plan).toBeVisible();
});

test('a second, quick tap does not close the panel that has just come up', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await tapQuickly(page, await middleOf(button(page, 'Sort')), button(page, 'Close'));
  const order = page.getByRole('radio').last();
  await order.click();
  await expect(order).toBeChecked();
});

test('a second, quick tap on the way out of a film does not leave its page as well', async ({
  page,
  server,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, 'movie/film/teesri-ghanti');
  const play = button(page, /^(Play(?! video)|Resume)/);
  await play.click();
  // The controls stay while it is paused.
  await button(page, 'Pause').click();
  await tapQuickly(page, await middleOf(button(page, 'Back')), play);
  await button(page, 'Back').click();
  await expect(openTab(page)).toBeVisible();
});
