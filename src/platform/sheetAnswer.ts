import { currentAppState, onAppStateChange } from './appState';
import { platformName } from './platformName';

/** By then a sheet that was asked for lies over the app, and one that was put away has answered. */
const PATIENCE = 10_000;

/**
 * Waits for the answer of a sheet that belongs to another part of the phone. On Android some never tell that they were
 * put away, or that they could not open. The app is in front then, which it is not below a sheet, and this rejects.
 */
export async function sheetAnswer<Answer>(answer: Promise<Answer>): Promise<Answer> {
  if (platformName() === 'ios') return answer;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stopWatching = () => {};
  const nobodyAnswers = new Promise<never>((_resolve, reject) => {
    const watch = (state: string) => {
      clearTimeout(timer);
      if (state === 'active') timer = setTimeout(() => reject(new Error('The sheet is gone')), PATIENCE);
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
