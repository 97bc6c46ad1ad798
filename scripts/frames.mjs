const FRAME = 1000 / 60;

/** Runs in the page. Notes when each of its frames began. */
function watchFrames() {
  window.frames = [];
  const look = (time) => {
    window.frames.push(time);
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

/** What became of each frame of the screen, from the browser's own records. */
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
 * Scrolls a page as a wheel or trackpad does, `distance` points at `speed` points a second, and tells how it ran.
 *
 * The screen scrolls by itself, on phones as in browsers, and does not wait for the page's script. So a person sees when
 * the screen misses a frame or shows it unpainted. Frames that only the script misses are not seen. They tell how much
 * time is left before the others begin.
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
    `the script late for ${percent(lateShare)}, at most ${Math.round(Math.max(...waits))} ms`,
  ].join(', ');
}
