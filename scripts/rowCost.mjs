/** In points. A flick moves a list this far within two frames. */
const STEP = 80;
const STEPS = 30;
const TURNS = 16;

/** Leaves out the first turn, in which the browser compiles. */
const average = ([, ...costs]) => costs.reduce((sum, cost) => sum + cost, 0) / costs.length;

/**
 * Runs in the page. Scrolls step by step, and waits for the page to render each time, so that a busy machine takes
 * longer but renders as often. Returns the number of rows scrolled, estimated from those on the screen.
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

/** Returns a function that scrolls on, and resolves with the main thread's milliseconds per row. */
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
 * Compares what a row costs during scrolling with a row of a plain list. The two take turns, and only the main thread's
 * running time counts. On a busy machine, the times grow, but their ratio stays the same.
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
      return `a row costs ${(own / plain).toFixed(2)} times as much as one in a plain list (${own.toFixed(1)} : ${plain.toFixed(1)} ms of the main thread)`;
    });
  });
