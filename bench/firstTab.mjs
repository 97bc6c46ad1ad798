const SETTLING = 5000;

/**
 * Milliseconds from opening the address until the frame after the one with the text. The page tells the time by itself:
 * asking it meanwhile would load a tool of 60 ms into its start.
 */
async function timeTo(text, page, url) {
  await page.addInitScript((text) => {
    const look = () => {
      const isShown = document.getElementById('root')?.textContent.includes(text);
      requestAnimationFrame(isShown ? () => console.info(`shown at ${performance.now()}`) : look);
    };
    look();
  }, text);
  const report = page.waitForEvent('console', (message) => message.text().startsWith('shown at'));
  await page.goto(url, { waitUntil: 'commit' });
  return Number((await report).text().split(' ').at(-1));
}

const firstStart = (text) => (page, url) => timeTo(text, page, url);

const returningStart = (text) => async (page, url) => {
  await page.goto(url);
  await page.getByText(text).first().waitFor();
  await page.waitForTimeout(SETTLING);
  return timeTo(text, page, url);
};

const comparison = (app, other) =>
  `${(app / other).toFixed(2)} × (${Math.round(app)} ms : ${Math.round(other)} ms)`;

export const title = 'Time to the first tab';

export async function measure({ median }) {
  const [empty, navigation] = ['e2e/pages/EmptyApp.tsx', 'e2e/pages/NavigationApp.tsx'].map((entry) => ({
    entry,
  }));
  const first = await median({}, firstStart('For You'));
  return [
    `${comparison(first, await median(navigation, firstStart('For You')))} an app with nothing but the navigation`,
    `${comparison(first, await median(empty, firstStart('Strimzo')))} the empty app`,
    `for somebody who returns ${comparison(
      await median({}, returningStart('For You')),
      await median(navigation, returningStart('For You')),
    )} the navigation`,
  ].join('; ');
}
