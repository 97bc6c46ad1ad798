import { setTimeout as wait } from 'node:timers/promises';

/** How long the app may take to start, in milliseconds. Checking the page during the start would slow it down. */
const LOAD_TIME = 2500;
const RUNS = 9;

/** Returns a script for the page that measures the time until the text has been painted. */
const createTimingScript = (text) => `{
  let resolveTime;
  window.timeToText = new Promise((resolve) => (resolveTime = resolve));
  const checkText = () => {
    const hasText = document.getElementById('root')?.textContent.includes(${JSON.stringify(text)});
    requestAnimationFrame(hasText ? () => resolveTime(performance.now()) : checkText);
  };
  checkText();
}`;

/** Browsers cache compiled code on the second visit, so the third one is the first that uses it. */
const CACHED_VISIT = 3;

const NAVIGATION = { entry: 'e2e/pages/NavigationApp.tsx' };
const VARIANTS = {
  app: {},
  navigation: NAVIGATION,
  empty: { entry: 'e2e/pages/EmptyApp.tsx', text: 'Strimzo' },
  cachedApp: { visit: CACHED_VISIT },
  cachedNavigation: { ...NAVIGATION, visit: CACHED_VISIT },
};

/** Returns how long a new browser context takes to show the text on this visit. */
const measureStart = ({ entry, text = 'For You', visit = 1 }, { withUninstrumentedPage }) =>
  withUninstrumentedPage({ entry }, async (page, url) => {
    await page.addInitScript(createTimingScript(text));
    for (let previousVisit = 1; previousVisit < visit; previousVisit++) {
      await page.goto(url);
      await wait(2 * LOAD_TIME);
    }
    await page.goto(url);
    await wait(LOAD_TIME);
    return page.evaluate('window.timeToText');
  });

const getMedian = (values) => [...values].sort((a, b) => a - b)[(values.length - 1) / 2];
const compareMedians = (app, baseline) =>
  `${(getMedian(app) / getMedian(baseline)).toFixed(2)} × (${Math.round(getMedian(app))} ms : ${Math.round(getMedian(baseline))} ms)`;

export const title = 'Time to the initial tab';

export async function measure(bench) {
  const times = Object.fromEntries(Object.keys(VARIANTS).map((name) => [name, []]));
  // The variants take turns, because the machine's speed varies.
  for (let run = 0; run < RUNS; run++)
    for (const [name, variant] of Object.entries(VARIANTS))
      times[name].push(await measureStart(variant, bench));
  const { app, navigation, empty, cachedApp, cachedNavigation } = times;
  return [
    `${compareMedians(app, navigation)} the time of an app that only has the navigation`,
    `${compareMedians(app, empty)} the time of an empty app`,
    `for returning users, ${compareMedians(cachedApp, cachedNavigation)} the time of the navigation`,
  ].join('; ');
}
