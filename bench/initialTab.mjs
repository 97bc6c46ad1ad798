import { setTimeout as wait } from 'node:timers/promises';
import { getMedian } from '../scripts/median.mjs';

/** How long to wait for the app to start, in milliseconds. Polling the page instead would slow down the start. */
const STARTUP_WAIT = 2500;
const RUNS = 9;

/** Returns a browser script that measures the time until the text has been painted. */
const createTimingScript = (text) => `{
  let resolveTime;
  window.timeToText = new Promise((resolve) => (resolveTime = resolve));
  const checkText = () => {
    const hasText = document.getElementById('root')?.textContent.includes(${JSON.stringify(text)});
    requestAnimationFrame(hasText ? () => resolveTime(performance.now()) : checkText);
  };
  checkText();
}`;

/** Browsers cache the compiled code on the second visit, so the third visit is the first one that benefits from it. */
const FIRST_CACHED_VISIT = 3;

const NAVIGATION = { entry: 'e2e/pages/NavigationBaseline.tsx' };
const VARIANTS = {
  app: {},
  navigation: NAVIGATION,
  empty: { entry: 'e2e/pages/EmptyApp.tsx', text: 'Strimzo' },
  cachedApp: { visit: FIRST_CACHED_VISIT },
  cachedNavigation: { ...NAVIGATION, visit: FIRST_CACHED_VISIT },
};

/** Returns how long a new browser context takes to show the text on the given visit. */
const measureStartup = ({ entry, text = 'For You', visit = 1 }, { withUninstrumentedPage }) =>
  withUninstrumentedPage({ entry }, async (page, url) => {
    await page.addInitScript(createTimingScript(text));
    for (let previousVisit = 1; previousVisit < visit; previousVisit++) {
      await page.goto(url);
      await wait(2 * STARTUP_WAIT);
    }
    await page.goto(url);
    await wait(STARTUP_WAIT);
    return page.evaluate('window.timeToText');
  });

function compareMedians(appTimes, baselineTimes, baselineName) {
  const [appTime, baselineTime] = [appTimes, baselineTimes].map(getMedian);
  return `${(appTime / baselineTime).toFixed(2)} times as long as ${baselineName} (${Math.round(appTime)} ms : ${Math.round(baselineTime)} ms)`;
}

export const title = 'Time to the initial tab';

export async function measure(bench) {
  const times = Object.fromEntries(Object.keys(VARIANTS).map((name) => [name, []]));
  // The variants take turns, because the machine's speed varies.
  for (let run = 0; run < RUNS; run++)
    for (const [name, variant] of Object.entries(VARIANTS))
      times[name].push(await measureStartup(variant, bench));
  const { app, navigation, empty, cachedApp, cachedNavigation } = times;
  return [
    compareMedians(app, navigation, 'an app with only the navigation'),
    compareMedians(app, empty, 'an empty app'),
    `for returning users, ${compareMedians(cachedApp, cachedNavigation, 'the navigation')}`,
  ].join('; ');
}
