import { setTimeout as pause } from 'node:timers/promises';

/** Milliseconds in which the page is left alone: a question would slow its start. */
const START = 2500;
const RUNS = 9;

/** Milliseconds from opening the address until the frame after the one with the text. The page notes them by itself. */
const noteTime = (text) => `{
  let shown;
  window.timeToText = new Promise((resolve) => (shown = resolve));
  const look = () => {
    const isShown = document.getElementById('root')?.textContent.includes(${JSON.stringify(text)});
    requestAnimationFrame(isShown ? () => shown(performance.now()) : look);
  };
  look();
}`;

/** A browser keeps what it has compiled at the second opening. People who come back have it from the third on. */
const RETURN = 3;

const NAVIGATION = { entry: 'e2e/pages/NavigationApp.tsx' };
const STARTS = {
  app: {},
  navigation: NAVIGATION,
  empty: { entry: 'e2e/pages/EmptyApp.tsx', text: 'Strimzo' },
  appAgain: { opening: RETURN },
  navigationAgain: { ...NAVIGATION, opening: RETURN },
};

/** How long a fresh browser takes until it shows the text, at this opening of the app. */
const timeTo = ({ entry, text = 'For You', opening = 1 }, { withUnwatchedPage }) =>
  withUnwatchedPage({ entry }, async (page, url) => {
    await page.runFirst(noteTime(text));
    for (let earlier = 1; earlier < opening; earlier++) {
      await page.open(url);
      await pause(2 * START);
    }
    await page.open(url);
    await pause(START);
    return page.read('window.timeToText');
  });

const middle = (values) => [...values].sort((a, b) => a - b)[(values.length - 1) / 2];
const comparison = (app, other) =>
  `${(middle(app) / middle(other)).toFixed(2)} × (${Math.round(middle(app))} ms : ${Math.round(middle(other))} ms)`;

export const title = 'Time to the first tab';

export async function measure(bench) {
  const times = Object.fromEntries(Object.keys(STARTS).map((name) => [name, []]));
  // In turns, because the machine is not equally quick all the time.
  for (let run = 0; run < RUNS; run++)
    for (const [name, start] of Object.entries(STARTS)) times[name].push(await timeTo(start, bench));
  const { app, navigation, empty, appAgain, navigationAgain } = times;
  return [
    `${comparison(app, navigation)} an app with nothing but the navigation`,
    `${comparison(app, empty)} the empty app`,
    `for somebody who returns ${comparison(appAgain, navigationAgain)} the navigation`,
  ].join('; ');
}
