const FRAME = 1000 / 60;

/** Runs in the page. Notes when each of its frames began and ended, and how far below the screen rows were drawn. */
function watchFrames(rowSelector) {
  window.frames = [];
  const { port1, port2 } = new MessageChannel();
  // A message arrives right after the frame, when measuring costs nothing.
  port1.onmessage = ({ data: start }) => {
    const bottoms = [...document.querySelectorAll(rowSelector)].map(
      (row) => row.getBoundingClientRect().bottom,
    );
    window.frames.push({ start, end: performance.now(), room: Math.max(...bottoms) - innerHeight });
  };
  const look = (time) => {
    port2.postMessage(time);
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

/** The share of time in which the screen had moved beyond the last row that the page had drawn. */
function emptyShare(frames, speed) {
  const empty = frames.slice(1).map(({ end }, place) => {
    const shown = frames[place];
    const reachesEnd = shown.start + (1000 * shown.room) / speed;
    return Math.max(0, end - Math.max(shown.end, reachesEnd));
  });
  return empty.reduce((sum, time) => sum + time, 0) / (frames.at(-1).end - frames[0].end);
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
 * The screen scrolls by itself, on phones as in browsers, and does not wait for the page's script. So a person sees a
 * fault in two cases: the screen misses a frame or shows it unpainted, or it arrives where the script has not yet drawn
 * a `row`. Frames that only the script misses are not seen. They tell how much time is left before the others begin.
 */
export async function framesWhileScrolling(page, { distance, speed, row }) {
  await page.evaluate(watchFrames, row ?? 'body');
  const devTools = await page.context().newCDPSession(page);
  const browser = page.context().browser();
  await browser.startTracing(page, { categories: ['cc'] });
  await devTools.send('Input.synthesizeScrollGesture', {
    ...{ x: 180, y: 500, yDistance: -distance, speed },
    gestureSourceType: 'mouse',
  });
  const frames = await page.evaluate(() => window.frames);
  const trace = await browser.stopTracing();

  const waits = frames.slice(1).map(({ start }, place) => start - frames[place].start);
  const late = waits.reduce((sum, wait) => sum + Math.max(0, Math.round(wait / FRAME) - 1), 0);
  const lateShare = late / ((frames.at(-1).start - frames[0].start) / FRAME);
  return [
    `${percent(screenFrames(trace))} of the frames dropped or unpainted on the screen`,
    row && `rows missing for ${percent(emptyShare(frames, speed))} of the time`,
    `the script late for ${percent(lateShare)}, at most ${Math.round(Math.max(...waits))} ms`,
  ]
    .filter(Boolean)
    .join(', ');
}
