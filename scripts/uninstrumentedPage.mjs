/**
 * Opens a page through the browser's debugging protocol, to measure the app's startup. Playwright's own pages would
 * slow it down: they report every error, even those that a library throws and catches while loading. To locate such an
 * error, the browser parses the whole app again, which takes up to 200 ms on a slow phone.
 * @param {import('@playwright/test').Browser} browser
 * @param {{ width: number, height: number, slowdown: number }} phone
 */
export async function openUninstrumentedPage(browser, { width, height, slowdown }) {
  const devTools = await browser.newBrowserCDPSession();
  const { browserContextId } = await devTools.send('Target.createBrowserContext');
  const { targetId } = await devTools.send('Target.createTarget', {
    url: 'about:blank',
    browserContextId,
    width,
    height,
  });
  const { sessionId } = await devTools.send('Target.attachToTarget', { targetId, flatten: false });

  const pendingCalls = new Map();
  devTools.on('Target.receivedMessageFromTarget', ({ message }) => {
    const { id, result, error } = JSON.parse(message);
    const { resolve, reject } = pendingCalls.get(id) ?? {};
    if (error) reject?.(new Error(error.message));
    else resolve?.(result);
    pendingCalls.delete(id);
  });
  let lastCallId = 0;
  const send = (method, params = {}) =>
    new Promise((resolve, reject) => {
      const id = ++lastCallId;
      pendingCalls.set(id, { resolve, reject });
      devTools
        .send('Target.sendMessageToTarget', { sessionId, message: JSON.stringify({ id, method, params }) })
        .catch(reject);
    });

  await send('Page.enable');
  await send('Emulation.setDeviceMetricsOverride', { width, height, deviceScaleFactor: 1, mobile: false });
  await send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  return {
    goto: (url) => send('Page.navigate', { url }),
    /** Runs the script in every page that opens after this, before the page's own scripts. */
    addInitScript: (source) => send('Page.addScriptToEvaluateOnNewDocument', { source }),
    evaluate: async (expression) =>
      (await send('Runtime.evaluate', { expression, awaitPromise: true })).result.value,
    async close() {
      await devTools.send('Target.disposeBrowserContext', { browserContextId });
      await devTools.detach();
    },
  };
}
