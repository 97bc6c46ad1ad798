/**
 * Opens a page for measuring its startup without Playwright, whose own pages report every error, even those that a
 * library throws and catches while loading. To locate an error, the browser reads the whole app again, which adds up to
 * 200 ms on a slow phone.
 * @param {import('@playwright/test').Browser} browser
 * @param {{ width: number, height: number, slowdown: number }} phone
 */
export async function openUnwatchedPage(browser, { width, height, slowdown }) {
  const devTools = await browser.newBrowserCDPSession();
  const { browserContextId } = await devTools.send('Target.createBrowserContext');
  const { targetId } = await devTools.send('Target.createTarget', {
    url: 'about:blank',
    browserContextId,
    width,
    height,
  });
  const { sessionId } = await devTools.send('Target.attachToTarget', { targetId, flatten: false });

  const waiting = new Map();
  devTools.on('Target.receivedMessageFromTarget', ({ message }) => {
    const { id, result, error } = JSON.parse(message);
    const { resolve, reject } = waiting.get(id) ?? {};
    if (error) reject?.(new Error(error.message));
    else resolve?.(result);
    waiting.delete(id);
  });
  let calls = 0;
  const send = (method, params = {}) =>
    new Promise((resolve, reject) => {
      const id = ++calls;
      waiting.set(id, { resolve, reject });
      devTools
        .send('Target.sendMessageToTarget', { sessionId, message: JSON.stringify({ id, method, params }) })
        .catch(reject);
    });

  await send('Page.enable');
  await send('Emulation.setDeviceMetricsOverride', { width, height, deviceScaleFactor: 1, mobile: false });
  await send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  return {
    open: (url) => send('Page.navigate', { url }),
    /** Runs the script in all pages opened after this, before their own. */
    runFirst: (source) => send('Page.addScriptToEvaluateOnNewDocument', { source }),
    read: async (expression) =>
      (await send('Runtime.evaluate', { expression, awaitPromise: true })).result.value,
    async close() {
      await devTools.send('Target.disposeBrowserContext', { browserContextId });
      await devTools.detach();
    },
  };
}
