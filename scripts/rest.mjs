/** Runs in the page. Counts the endless animations that are out of sight. */
function countUnseen() {
  const isSeen = (element) => {
    const { top, left, bottom, right } = element.getBoundingClientRect();
    const isInWindow = bottom > 0 && right > 0 && top < innerHeight && left < innerWidth;
    return isInWindow && element.checkVisibility({ visibilityProperty: true });
  };
  return document
    .getAnimations()
    .filter(({ playState, effect }) => playState === 'running' && effect.getTiming().iterations === Infinity)
    .filter(({ effect }) => !isSeen(effect.target.parentElement)).length;
}

/** Measures what an idle page does: how often the browser calls its script, and how many animations run unseen. */
export async function whatRuns(page, seconds) {
  const browser = page.context().browser();
  await browser.startTracing(page, { categories: ['devtools.timeline'] });
  await page.waitForTimeout(seconds * 1000);
  const { traceEvents } = JSON.parse(await browser.stopTracing());
  const calls = traceEvents.filter(({ name }) => name === 'FunctionCall');
  return { scriptRuns: calls.length, unseenAnimations: await page.evaluate(countUnseen) };
}
