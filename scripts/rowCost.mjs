/** In points, as far as a flick moves a list within two frames. */
const STEP = 80;
const STEPS = 30;
const TURNS = 16;

/** Without the first turn, in which the browser compiles. */
const average = ([, ...costs]) => costs.reduce((sum, cost) => sum + cost, 0) / costs.length;

/**
 * Runs in the page. Scrolls on step by step and waits each time until the page has drawn, so that a busy machine takes
 * longer, but draws as often. Answers with the number of rows that came, going by those on the screen.
 */
async function scrollOn({ selector, step, steps }) {
  const tops = [...document.querySelectorAll(selector)]
    .map((row) => row.getBoundingClientRect())
    .filter(({ top, bottom }) => bottom > 0 && top < innerHeight)
    .map(({ top }) => top);
  const [first, last] = [Math.min(...tops), Math.max(...tops)];
  const rowsPerPoint = tops.filter((top) => top < last).length / (last - first);

  let list = document.querySelector(selector);
  while (!/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
  const nextFrame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  for (let count = 0; count < steps; count++) {
    list.scrollTop += step;
    await nextFrame();
    await nextFrame();
  }
  return rowsPerPoint * step * steps;
}

/** Answers with a function that scrolls on, and tells how many milliseconds the page's main thread ran for each row. */
async function rowCost(page, selector) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable');
  const threadTime = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'ThreadTime').value;
  };
  return async () => {
    const before = await threadTime();
    const rows = await page.evaluate(scrollOn, { selector, step: STEP, steps: STEPS });
    return ((await threadTime()) - before) / rows;
  };
}

async function openPlainList(page, url, wish) {
  await page.goto(`${url}/?${wish}`);
  await page.getByTestId('row').first().waitFor();
  await page.waitForTimeout(1000);
}

/**
 * What a row costs while somebody scrolls, beside one of a plain list. The two take turns, and only the time in which
 * the thread ran counts: on a busy machine the milliseconds grow, and their ratio stays.
 */
export const compareRows = (withPage, { entry, open, row, plainList }) =>
  withPage({ entry, slowdown: 1 }, async (page, url) => {
    await open(page, url);
    return withPage({ entry: 'e2e/pages/PlainList.tsx', slowdown: 1 }, async (plainPage, plainUrl) => {
      await openPlainList(plainPage, plainUrl, plainList);
      const lists = [await rowCost(page, row), await rowCost(plainPage, '[data-testid=row]')];
      const costs = lists.map(() => []);
      for (let turn = 0; turn < TURNS; turn++)
        for (const [place, scroll] of lists.entries()) costs[place].push(await scroll());
      const [own, plain] = costs.map(average);
      return `a row costs ${(own / plain).toFixed(2)} × one of a plain list (${own.toFixed(1)} : ${plain.toFixed(1)} ms of the main thread)`;
    });
  });
