const FRAME = 1000 / 60;

/** Scrolls a page as a wheel or trackpad does, `distance` points at `speed` points a second, and tells how it ran. */
export async function framesWhileScrolling(page, { distance, speed }) {
  await page.evaluate(() => {
    window.frameTimes = [];
    const look = (time) => {
      window.frameTimes.push(time);
      requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Input.synthesizeScrollGesture', {
    ...{ x: 180, y: 500, yDistance: -distance, speed },
    gestureSourceType: 'mouse',
  });
  const times = await page.evaluate(() => window.frameTimes);
  const waits = times.slice(1).map((time, place) => time - times[place]);
  const dropped = waits.reduce((sum, wait) => sum + Math.max(0, Math.round(wait / FRAME) - 1), 0);
  const share = dropped / ((times.at(-1) - times[0]) / FRAME);
  return `${Math.round(100 * share)} % of the frames dropped, the longest wait ${Math.round(Math.max(...waits))} ms`;
}
