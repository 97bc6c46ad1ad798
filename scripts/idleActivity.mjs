/** Runs in the page. Counts the endless animations that are out of sight. */
function countOffscreenAnimations() {
  const isVisible = (element) => {
    const { top, left, bottom, right } = element.getBoundingClientRect();
    const isInWindow = bottom > 0 && right > 0 && top < innerHeight && left < innerWidth;
    return isInWindow && element.checkVisibility({ visibilityProperty: true });
  };
  return (
    document
      .getAnimations()
      .filter(
        ({ playState, effect }) => playState === 'running' && effect.getTiming().iterations === Infinity,
      )
      // An animation can move its own element out of the window for a moment, so check the parent.
      .filter(({ effect }) => !isVisible(effect.target.parentElement)).length
  );
}

/** Counts how often an idle page runs JavaScript, and how many endless animations are out of sight. */
export async function measureIdleActivity(page, seconds) {
  const browser = page.context().browser();
  await browser.startTracing(page, { categories: ['devtools.timeline'] });
  await page.waitForTimeout(seconds * 1000);
  const { traceEvents } = JSON.parse(await browser.stopTracing());
  const functionCalls = traceEvents.filter(({ name }) => name === 'FunctionCall');
  return {
    scriptRuns: functionCalls.length,
    offscreenAnimations: await page.evaluate(countOffscreenAnimations),
  };
}
