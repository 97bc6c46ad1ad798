import { currentAppState, onAppStateChange } from './appState';
import { platformName } from './platformName';

/** After this long, a requested sheet covers the app, and a closed one has answered. */
const SHEET_TIMEOUT = 10_000;

/**
 * Resolves with the answer of a sheet outside the app. On Android, some never report that they were closed or couldn't
 * open. The app is then active, which it isn't below a sheet, and this rejects.
 */
export async function waitForSheet<Answer>(answer: Promise<Answer>): Promise<Answer> {
  if (platformName() === 'ios') return answer;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stopWatching = () => {};
  const nobodyAnswers = new Promise<never>((_resolve, reject) => {
    const watch = (state: string) => {
      clearTimeout(timer);
      if (state === 'active') timer = setTimeout(() => reject(new Error('The sheet is gone')), SHEET_TIMEOUT);
    };
    stopWatching = onAppStateChange(watch);
    watch(currentAppState());
  });
  try {
    return await Promise.race([answer, nobodyAnswers]);
  } finally {
    clearTimeout(timer);
    stopWatching();
  }
}
