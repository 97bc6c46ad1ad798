import { getAppState, onAppStateChange } from './appState';
import { platformName } from './platformName';

/** In milliseconds: the longest that a sheet takes to cover the app, or to return its result after it has closed. */
const SHEET_TIMEOUT = 10_000;

/**
 * Waits for the result of a sheet that an SDK or the phone shows. On Android, some sheets don't report that they were
 * closed or couldn't open. The app isn't active while a sheet covers it, so this rejects if the app stays active.
 */
export async function waitForSheetResult<Result>(result: Promise<Result>): Promise<Result> {
  if (platformName() === 'ios') return result;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stopWatching = () => {};
  const timeout = new Promise<never>((_resolve, reject) => {
    const handleAppState = (state: string) => {
      clearTimeout(timer);
      if (state === 'active') timer = setTimeout(() => reject(new Error('The sheet is gone')), SHEET_TIMEOUT);
    };
    stopWatching = onAppStateChange(handleAppState);
    handleAppState(getAppState());
  });
  try {
    return await Promise.race([result, timeout]);
  } finally {
    clearTimeout(timer);
    stopWatching();
  }
}
