import { currentAppState, onAppStateChange } from './appState';

/** Web pages that lie over the app. An iPhone goes on as if nothing had happened below them. */
let covers = 0;
const listeners = new Set<() => void>();
const tell = () => [...listeners].forEach((listener) => listener());
onAppStateChange(tell);

/** Whether somebody sees the app: the phone shows it, and nothing else in its place. */
export const isAppInFront = (): boolean => currentAppState() === 'active' && covers === 0;

export function onAppInFrontChange(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Says that the app is covered for as long as the page is open. */
export async function whileCovered(page: () => Promise<void>): Promise<void> {
  covers += 1;
  tell();
  try {
    await page();
  } finally {
    covers -= 1;
    tell();
  }
}
