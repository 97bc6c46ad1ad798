import { newestRun } from './newestRun';

// A share sheet or a web page can need a moment before it opens over the app.
const presses = newestRun();
let pageInFront = (): string | undefined => undefined;

/** The app says how to learn which page is in front. */
export const findPageInFrontWith = (find: typeof pageInFront): void => void (pageInFront = find);

/** Gives the question whether that is still wanted: nobody has pressed such a thing since, or gone to another page. */
export function notePress(): () => boolean {
  const isNewest = presses.begin();
  const page = pageInFront();
  return () => isNewest() && pageInFront() === page;
}
