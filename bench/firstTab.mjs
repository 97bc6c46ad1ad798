import { setTimeout as pause } from 'node:timers/promises';

/** How long to leave the page alone, in milliseconds. A query would slow down its start. */
const START = 2500;
const RUNS = 9;

/** A script with which the page itself measures the time until the frame after the one with the text. */
const createTimingScript = (text) => `{
  let shown;
  window.timeToText = new Promise((resolve) => (shown = resolve));
  const look = () => {
    const isShown = document.getElementById('root')?.textContent.includes(${JSON.stringify(text)});
    requestAnimationFrame(isShown ? () => shown(performance.now()) : look);
  };
  look();
}`;

/** Browsers cache compiled code on the second visit, so returning users have it from the third one on. */
const RETURN = 3;

const NAVIGATION = { entry: 'e2e/pages/NavigationApp.tsx' };
const STARTS = {
  app: {},
  navigation: NAVIGATION,
  empty: { entry: 'e2e/pages/EmptyApp.tsx', text: 'Strimzo' },
  appAgain: { opening: RETURN },
  navigationAgain: { ...NAVIGATION, opening: RETURN },
};

/** Returns how long a fresh browser takes to show the text on this visit. */
const timeTo = ({ entry, text = 'For You', opening = 1 }, { withUnwatchedPage }) =>
  withUnwatchedPage({ entry }, async (page, url) => {
    await page.runFirst(createTimingScript(text));
    for (let earlier = 1; earlier < opening; earlier++) {
      await page.open(url);
      await pause(2 * START);
    }
    await page.open(url);
    await pause(START);
    return page.read('window.timeToText');
  });

const median = (values) => [...values].sort((a, b) => a - b)[(values.length - 1) / 2];
const comparison = (app, other) =>
  `${(median(app) / median(other)).toFixed(2)} × (${Math.round(median(app))} ms : ${Math.round(median(other))} ms)`;

export const title = 'Time to the first tab';

export async function measure(bench) {
  const times = Object.fromEntries(Object.keys(STARTS).map((name) => [name, []]));
  // In turns, because the machine's speed varies.
  for (let run = 0; run < RUNS; run++)
    for (const [name, start] of Object.entries(STARTS)) times[name].push(await timeTo(start, bench));
  const { app, navigation, empty, appAgain, navigationAgain } = times;
  return [
    `${comparison(app, navigation)} an app with nothing but the navigation`,
    `${comparison(app, empty)} the empty app`,
    `for somebody who returns ${comparison(appAgain, navigationAgain)} the navigation`,
  ].join('; ');
}
