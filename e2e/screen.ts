import { readFileSync } from 'node:fs';
import { expect, type Locator, type Page } from '@playwright/test';

// Keeps only what is visible on the page in front. The pages underneath stay in the DOM.
const visibleOnly = (locator: Locator) => locator.filter({ visible: true });

export const button = (page: Page, name: string | RegExp) =>
  visibleOnly(page.getByRole('button', { name, exact: true }));
/** The card of a title, person or article. Its accessible name begins with `name`, and continues with details. */
export const card = (page: Page, name: string) =>
  visibleOnly(page.getByRole('button', { name: new RegExp(`^${name}`) }));
export const getCardName = async (card: Locator) => (await card.innerText()).split('\n')[0].trim();
export const text = (page: Page, content: string | RegExp) =>
  visibleOnly(page.getByText(content, { exact: true }));
export const heading = (page: Page, name: string | RegExp) =>
  visibleOnly(page.getByRole('heading', { name, exact: true, level: 1 }));

export const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
export const selectedTab = (page: Page, name?: string) => page.getByRole('tab', { name, selected: true });
/** A vertical list of titles, as on For You. */
export const feed = (page: Page) => visibleOnly(page.getByTestId('feed'));
/** Returns the text of each visible row, from top to bottom. */
export const getFeedRowTexts = (page: Page): Promise<string[]> =>
  feed(page).evaluateAll(([list]) =>
    [...(list?.querySelectorAll<HTMLElement>('[data-testid=feed-row]') ?? [])]
      .filter((row) => row.offsetHeight > 0)
      .sort((a, b) => a.offsetTop - b.offsetTop)
      .map((row) => row.innerText),
  );
/** Presses twice before the page can show that it is busy. */
export const pressTwice = (page: Page, name: string | RegExp) =>
  button(page, name).evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });
/** Pages, rows and requests each have their own, so there can be several. */
export const loadingIndicator = (page: Page) => visibleOnly(page.getByLabel('Loading'));
export const openMePage = (page: Page) => button(page, 'Profile and settings').click();

const ENGLISH_SUBTITLES = readFileSync(
  `${import.meta.dirname}/../sample-server/media/files/film/english.vtt`,
  'utf8',
);

/** Waits for any English subtitle. On a slow machine, the film may be past the first one. */
export const expectEnglishSubtitle = (video: Locator) =>
  expect(async () => {
    const subtitles = await video.evaluate((element: HTMLVideoElement) =>
      [...element.textTracks].flatMap(({ activeCues }) =>
        [...(activeCues ?? [])].map((cue) => (cue as VTTCue).text),
      ),
    );
    expect(subtitles).toHaveLength(1);
    expect(ENGLISH_SUBTITLES).toContain(subtitles[0]);
  }).toPass({ timeout: 30_000 });

/** Enough turns of the wheel to scroll from one end of a page to the other. */
const WHEEL_TURNS_PER_PAGE = 25;

/** Scrolls until the target is in view. Many elements only render when the user gets near them. */
export async function scrollTo(page: Page, target: Locator) {
  let turns = 0;
  await page.mouse.move(180, 500);
  await expect(async () => {
    if (!(await target.count())) {
      // The target may have loaded after we scrolled past it.
      const isScrollingUp = Math.floor(turns / WHEEL_TURNS_PER_PAGE) % 2 === 1;
      await page.mouse.wheel(0, isScrollingUp ? -600 : 600);
      turns += 1;
    }
    await target.first().scrollIntoViewIfNeeded({ timeout: 500 });
  }).toPass();
}

/** Scrolls down until the page shows all of these lines in this order, possibly with others in between. */
export async function expectLines(page: Page, lines: string[]) {
  let turns = 0;
  await page.mouse.move(180, 500);
  await expect(async () => {
    turns += 1;
    // In browsers, some lists render their last rows only after two seconds without scrolling.
    if (turns % 10) await page.mouse.wheel(0, 600);
    else await page.waitForTimeout(2500);
    const visibleLines = (await page.locator('body').innerText()).split('\n').map((line) => line.trim());
    let lastIndex = -1;
    const missing = lines.filter((line) => {
      const index = visibleLines.indexOf(line, lastIndex + 1);
      if (index >= 0) lastIndex = index;
      return index < 0;
    });
    expect(missing, 'missing, or in the wrong order').toEqual([]);
  }).toPass({ intervals: [200] });
}

type Point = { x: number; y: number };

export async function getCenter(target: Locator): Promise<Point> {
  const { x, y, width, height } = (await target.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/**
 * Taps once, and then again as soon as `revealed` is in view. `clickCount` marks the taps as one multiple click, so
 * `spaceOutClicks` gives them the same timestamp, and the app sees quick taps even on a busy machine.
 */
export async function tapRepeatedly(page: Page, { x, y }: Point, revealed: Locator, tapCount = 2) {
  await page.mouse.click(x, y);
  await expect(revealed).toBeInViewport();
  for (let clickCount = 2; clickCount <= tapCount; clickCount += 1) {
    await page.mouse.down({ clickCount });
    await page.mouse.up({ clickCount });
  }
}
