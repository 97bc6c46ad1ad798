const FRAME_MS = 1000 / 60;

/** Runs in the page. Records the time of each frame that the page's script keeps up with. */
function recordFrameTimes() {
  window.frameTimes = [];
  const recordFrame = (time) => {
    window.frameTimes.push(time);
    requestAnimationFrame(recordFrame);
  };
  requestAnimationFrame(recordFrame);
}

/** Returns the share of frames that were dropped or unpainted on the screen, according to the browser's trace. */
function getBadFrameRatio(trace) {
  const frameReports = JSON.parse(trace)
    .traceEvents.filter(({ name, ph }) => name === 'PipelineReporter' && ph === 'b')
    .map(({ args }) => args.chrome_frame_reporter ?? args.frame_reporter)
    .filter(({ state }) => state !== 'STATE_NO_UPDATE_DESIRED');
  const isBad = ({ state, has_missing_content }) => state === 'STATE_DROPPED' || has_missing_content;
  return frameReports.filter(isBad).length / frameReports.length;
}

const formatPercent = (ratio) => `${(100 * ratio).toFixed(ratio > 0.1 ? 0 : 1)} %`;

/**
 * Scrolls a page like a mouse wheel or trackpad, by `distance` points at `speed` points per second. Returns a summary
 * of how smoothly it scrolled.
 *
 * On phones and in browsers, scrolling doesn't wait for the page's script. Users notice frames that are dropped or
 * unpainted on the screen, but not frames that only the script misses. The latter show how busy the script is.
 */
export async function measureScrolling(page, { distance, speed }) {
  await page.evaluate(recordFrameTimes);
  const devTools = await page.context().newCDPSession(page);
  const browser = page.context().browser();
  await browser.startTracing(page, { categories: ['cc'] });
  await devTools.send('Input.synthesizeScrollGesture', {
    x: 180,
    y: 500,
    yDistance: -distance,
    speed,
    gestureSourceType: 'mouse',
  });
  const frameTimes = await page.evaluate(() => window.frameTimes);
  const trace = await browser.stopTracing();

  const gaps = frameTimes.slice(1).map((start, index) => start - frameTimes[index]);
  const missedFrames = gaps.reduce((sum, gap) => sum + Math.max(0, Math.round(gap / FRAME_MS) - 1), 0);
  const missedRatio = missedFrames / ((frameTimes.at(-1) - frameTimes[0]) / FRAME_MS);
  return [
    `${formatPercent(getBadFrameRatio(trace))} of the frames dropped or unpainted on the screen`,
    `the script missed ${formatPercent(missedRatio)}, with gaps of up to ${Math.round(Math.max(...gaps))} ms`,
  ].join(', ');
}
