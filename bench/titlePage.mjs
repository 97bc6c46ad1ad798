import { getMedian } from '../scripts/median.mjs';

const TAP_COUNT = 7;
const TITLE_NAME = 'Nine Lanterns';

const measureTitleOpening = (page) =>
  page.evaluate(async (name) => {
    const waitForFrame = () => new Promise(requestAnimationFrame);
    const hasName = ({ textContent }) => textContent === name;
    // In the browser, React Native's text elements have a `dir` attribute.
    const feedTextElements = document.querySelectorAll('[data-testid=feed] [dir]');
    const isPageOpen = () => [...document.querySelectorAll('[role=heading]')].some(hasName);
    const start = performance.now();
    [...feedTextElements].find(hasName).click();
    while (!isPageOpen()) await waitForFrame();
    await waitForFrame();
    return performance.now() - start;
  }, TITLE_NAME);

export const title = 'Time from tapping a title to seeing its details';

export const measure = ({ withPage }) =>
  withPage({}, async (page, url) => {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Performance.enable');
    const getScriptTime = async () => {
      const { metrics } = await devTools.send('Performance.getMetrics');
      return metrics.find(({ name }) => name === 'ScriptDuration').value * 1000;
    };

    await page.goto(url);
    await page.getByRole('tab', { name: 'For You' }).click();
    await page.getByLabel('Like', { exact: true }).first().waitFor();
    // Let each page finish loading, so that it doesn't slow down the next tap.
    await page.waitForTimeout(3000);
    const taps = [];
    while (taps.length < TAP_COUNT) {
      const scriptTimeBefore = await getScriptTime();
      const time = await measureTitleOpening(page);
      taps.push({ time, scriptTime: (await getScriptTime()) - scriptTimeBefore });
      await page.waitForTimeout(2000);
      await page.evaluate(() => window.device.backKey.press());
      await page.waitForTimeout(1000);
    }
    const [firstTap, ...laterTaps] = taps;
    const formatTimes = (measuredTaps) => {
      const formatMedian = (field) => Math.round(getMedian(measuredTaps.map((tap) => tap[field])));
      return `${formatMedian('time')} ms, ${formatMedian('scriptTime')} ms of script`;
    };
    return `the first time ${formatTimes([firstTap])}; then ${formatTimes(laterTaps)}`;
  });
