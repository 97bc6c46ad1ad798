const FRAME = 1000 / 60;

/** Runs in the page. Records when each of its frames begins. */
function watchFrames() {
  window.frames = [];
  const look = (time) => {
    window.frames.push(time);
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

/** Returns the share of frames that were dropped or incomplete on the screen, according to the browser's trace. */
function screenFrames(trace) {
  const reports = JSON.parse(trace)
    .traceEvents.filter(({ name, ph }) => name === 'PipelineReporter' && ph === 'b')
    .map(({ args }) => args.chrome_frame_reporter ?? args.frame_reporter)
    .filter(({ state }) => state !== 'STATE_NO_UPDATE_DESIRED');
  const isBad = ({ state, has_missing_content }) => state === 'STATE_DROPPED' || has_missing_content;
  return reports.filter(isBad).length / reports.length;
}

const percent = (share) => `${(100 * share).toFixed(share > 0.1 ? 0 : 1)} %`;

/**
 * Scrolls a page like a wheel or trackpad, by `distance` points at `speed` points per second, and reports how it ran.
 *
 * On phones and in browsers, scrolling doesn't wait for the page's script. So users notice when the screen drops a
 * frame or shows it unpainted, but not when only the script is late. That just shows how much headroom is left.
 */
export async function framesWhileScrolling(page, { distance, speed }) {
  await page.evaluate(watchFrames);
  const devTools = await page.context().newCDPSession(page);
  const browser = page.context().browser();
  await browser.startTracing(page, { categories: ['cc'] });
  await devTools.send('Input.synthesizeScrollGesture', {
    ...{ x: 180, y: 500, yDistance: -distance, speed },
    gestureSourceType: 'mouse',
  });
  const frames = await page.evaluate(() => window.frames);
  const trace = await browser.stopTracing();

  const waits = frames.slice(1).map((start, place) => start - frames[place]);
  const late = waits.reduce((sum, wait) => sum + Math.max(0, Math.round(wait / FRAME) - 1), 0);
  const lateShare = late / ((frames.at(-1) - frames[0]) / FRAME);
  return [
    `${percent(screenFrames(trace))} of the frames dropped or unpainted on the screen`,
    `the script missed ${percent(lateShare)}, with gaps of up to ${Math.round(Math.max(...waits))} ms`,
  ].join(', ');
}
