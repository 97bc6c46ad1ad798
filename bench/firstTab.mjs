/** Milliseconds from opening the address until the page shows the text. */
const timeTo = (text) => async (page, url) => {
  await page.addInitScript((text) => {
    const look = () => {
      if (document.getElementById('root')?.textContent.includes(text)) window.shownAt = performance.now();
      else requestAnimationFrame(look);
    };
    look();
  }, text);
  await page.goto(url);
  const time = await page.waitForFunction(() => window.shownAt);
  return time.jsonValue();
};

export const title = 'Time to the first tab';

export async function measure({ median }) {
  const empty = await median({ entry: 'e2e/pages/EmptyApp.tsx' }, timeTo('Strimzo'));
  const app = await median({}, timeTo('For You'));
  return `${(app / empty).toFixed(2)} × the empty app (${Math.round(app)} ms : ${Math.round(empty)} ms)`;
}
