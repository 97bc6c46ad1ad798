/** A flick moves a list this far within two frames. */
const POINTS_PER_STEP = 80;
const STEPS = 30;
const ROUNDS = 16;

/** Ignores the first round, in which the browser compiles the script. */
const getAverageCost = ([, ...costs]) => costs.reduce((sum, cost) => sum + cost, 0) / costs.length;

/**
 * Runs in the page. Scrolls in steps, and waits for the page to render after each, so that a busy machine renders as
 * often as an idle one. Returns how many rows it scrolled past, estimated from those on the screen.
 */
async function scrollAndCountRows({ selector, step, steps }) {
  const tops = [...document.querySelectorAll(selector)]
    .map((row) => row.getBoundingClientRect())
    .filter(({ top, bottom }) => bottom > 0 && top < innerHeight)
    .map(({ top }) => top);
  const [firstTop, lastTop] = [Math.min(...tops), Math.max(...tops)];
  const rowsPerPoint = tops.filter((top) => top < lastTop).length / (lastTop - firstTop);

  let list = document.querySelector(selector);
  while (!/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
  const waitForFrame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  for (let count = 0; count < steps; count++) {
    list.scrollTop += step;
    await waitForFrame();
    await waitForFrame();
  }
  return rowsPerPoint * step * steps;
}

/** Returns a function that scrolls further, and measures the main thread's time per row in milliseconds. */
async function createRowMeter(page, selector) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable');
  const getThreadTime = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'ThreadTime').value;
  };
  return async () => {
    const startTime = await getThreadTime();
    const rowCount = await page.evaluate(scrollAndCountRows, {
      selector,
      step: POINTS_PER_STEP,
      steps: STEPS,
    });
    return ((await getThreadTime()) - startTime) / rowCount;
  };
}

async function openPlainList(page, url, query) {
  await page.goto(`${url}/?${query}`);
  await page.getByTestId('row').first().waitFor();
  await page.waitForTimeout(1000);
}

/**
 * Compares the CPU time of a row during scrolling with that of a row in a plain list. The two lists take turns at
 * scrolling, so that a busy machine slows down both, and the ratio of their times stays the same. Returns this ratio as
 * text.
 */
export const compareRowCosts = (withPage, { entry, open, rowSelector, plainListQuery }) =>
  withPage({ entry, slowdown: 1 }, async (page, url) => {
    await open(page, url);
    return withPage({ entry: 'e2e/pages/PlainList.tsx', slowdown: 1 }, async (plainPage, plainUrl) => {
      await openPlainList(plainPage, plainUrl, plainListQuery);
      const meters = [
        await createRowMeter(page, rowSelector),
        await createRowMeter(plainPage, '[data-testid=row]'),
      ];
      const costs = meters.map(() => []);
      for (let round = 0; round < ROUNDS; round++)
        for (const [index, measureRow] of meters.entries()) costs[index].push(await measureRow());
      const [appCost, plainCost] = costs.map(getAverageCost);
      return `a row costs ${(appCost / plainCost).toFixed(2)} times as much as one in a plain list (${appCost.toFixed(1)} : ${plainCost.toFixed(1)} ms of the main thread)`;
    });
  });
