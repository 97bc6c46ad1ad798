const TIMES = 7;
const ROWS = 50;
const SEARCH = '/v4/mobile/search/all';

const median = (values) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)].toFixed(0);

/** Returns the milliseconds from the latest search response to the frame with its first rows. */
const answerToRows = (page) =>
  page.evaluate(async (path) => {
    const nextFrame = () => new Promise(requestAnimationFrame);
    while (!document.querySelector('[data-testid=results] [role=button]')) await nextFrame();
    await nextFrame();
    const answers = performance.getEntriesByType('resource').filter(({ name }) => name.includes(path));
    return performance.now() - answers.at(-1).responseEnd;
  }, SEARCH);

/** Returns the milliseconds from a key press to the frame with its letter, with the previous results on the screen. */
async function keyToLetter(page) {
  await page.evaluate(() => {
    const field = document.querySelector('input[type=search]');
    field.focus();
    window.letterShown = new Promise((resolve) => {
      const onKey = ({ timeStamp }) =>
        requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp)));
      field.addEventListener('keydown', onKey, { once: true });
    });
  });
  await page.keyboard.press('a');
  return page.evaluate(() => window.letterShown);
}

export const title = `Search with ${ROWS} rows`;

export const measure = ({ withPage }) =>
  withPage({}, async (page, url) => {
    await page.route(
      (address) => address.pathname.endsWith(SEARCH),
      (route) => {
        const address = new URL(route.request().url());
        address.searchParams.set('limit', ROWS);
        address.searchParams.set('query', 'a');
        return route.continue({ url: address.href });
      },
    );
    await page.goto(url);
    await page.getByRole('tab', { name: 'Search' }).click();
    await page.getByRole('searchbox').fill('ma');
    const answers = [];
    const keys = [];
    while (keys.length < TIMES) {
      answers.push(await answerToRows(page));
      await page.waitForTimeout(2000);
      keys.push(await keyToLetter(page));
      // The results disappear when the text changes.
      await page.getByTestId('results').waitFor({ state: 'detached' });
    }
    return `${median(keys)} ms from a key to its letter, ${median(answers)} ms from the answer to its rows`;
  });
