/** Milliseconds from opening the address until the page shows a first word. */
async function timeToFirstWord(page, url) {
  await page.addInitScript(() => {
    const look = () => {
      if (document.getElementById('root')?.textContent) window.firstWordAt = performance.now();
      else requestAnimationFrame(look);
    };
    look();
  });
  await page.goto(url);
  const time = await page.waitForFunction(() => window.firstWordAt);
  return time.jsonValue();
}

export const title = 'Time to the first content';

export async function measure({ median }) {
  const empty = await median({ entry: 'e2e/pages/EmptyApp.tsx' }, timeToFirstWord);
  const app = await median({}, timeToFirstWord);
  return `${(app / empty).toFixed(2)} × the empty app (${Math.round(app)} ms : ${Math.round(empty)} ms)`;
}
