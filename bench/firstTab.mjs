import { setTimeout as pause } from 'node:timers/promises';

/** Milliseconds in which the page is left alone: a question would slow its start. */
const START = 2500;
const RUNS = 7;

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
const OPENINGS = { first: 1, returning: 3 };

async function timeTo(text, openings, { withUnwatchedPage, entry }) {
  const times = [];
  while (times.length < RUNS) {
    const time = await withUnwatchedPage({ entry }, async (page, url) => {
      await page.runFirst(noteTime(text));
      for (let opening = 1; opening < openings; opening++) {
        await page.open(url);
        await pause(2 * START);
      }
      await page.open(url);
      await pause(START);
      return page.read('window.timeToText');
    });
    times.push(time);
  }
  return times.sort((a, b) => a - b)[(RUNS - 1) / 2];
}

const comparison = (app, other) =>
  `${(app / other).toFixed(2)} × (${Math.round(app)} ms : ${Math.round(other)} ms)`;

export const title = 'Time to the first tab';

export async function measure({ withUnwatchedPage }) {
  const time = (text, openings, entry) => timeTo(text, OPENINGS[openings], { withUnwatchedPage, entry });
  const navigation = 'e2e/pages/NavigationApp.tsx';
  const first = await time('For You', 'first');
  return [
    `${comparison(first, await time('For You', 'first', navigation))} an app with nothing but the navigation`,
    `${comparison(first, await time('Strimzo', 'first', 'e2e/pages/EmptyApp.tsx'))} the empty app`,
    `for somebody who returns ${comparison(
      await time('For You', 'returning'),
      await time('For You', 'returning', navigation),
    )} the navigation`,
  ].join('; ');
}
