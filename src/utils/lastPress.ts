import type { GestureResponderEvent } from 'react-native';
import { createTaskTracker } from './taskTracker';

// Some things take a moment to open after a press, such as a share sheet or a video. They must not open if the user has
// opened something else in the meantime.
const pressTracker = createTaskTracker();
let getCurrentPageKey = (): string | undefined => undefined;

/** The app calls this at startup, to provide the key that identifies the current page. */
export const setPageKeyGetter = (getter: typeof getCurrentPageKey): void => void (getCurrentPageKey = getter);

/** Returns a function that checks whether this is still the latest tracked press, and the same page is in front. */
export function trackLatestPress(): () => boolean {
  const isLatest = pressTracker.start();
  const pageKey = getCurrentPageKey();
  return () => isLatest() && getCurrentPageKey() === pageKey;
}

// A repeated tap is close to the previous one, in both time and position.
/** In milliseconds. */
const MAX_REPEAT_INTERVAL = 300;
/** In points. The buttons on a card are 38 points apart, so users can quickly tap one after the other. */
const MAX_REPEAT_DISTANCE = 30;

type PressHandler = (event: GestureResponderEvent) => void;

let lastTap = { at: -Infinity, x: 0, y: 0, button: undefined as unknown };

/**
 * Records a tap, and returns whether it was intentional. Users tap again when nothing happens immediately, and may then
 * hit something that has just appeared, such as the page opened by the first tap. So such taps are ignored, unless they
 * hit the same button as the first one.
 */
function acceptTap({ nativeEvent, timeStamp = 0, currentTarget }: Partial<GestureResponderEvent>): boolean {
  // Keyboards and screen readers press without a position.
  if (!nativeEvent?.pageX) return true;
  // Use the time of the touch itself, because a busy phone handles it late. In browsers, only the event has this time.
  const { pageX: x, pageY: y, timestamp: at = timeStamp } = nativeEvent;
  const isRepeatedTap =
    Math.abs(at - lastTap.at) < MAX_REPEAT_INTERVAL &&
    Math.hypot(x - lastTap.x, y - lastTap.y) < MAX_REPEAT_DISTANCE;
  lastTap = { at, x, y, button: isRepeatedTap ? lastTap.button : currentTarget };
  return lastTap.button === currentTarget;
}

/** Call this after a tap that only reveals buttons, such as the player's controls, so that a quick second tap works. */
export const forgetLastTap = (): void => void (lastTap.at = -Infinity);

/**
 * Wraps the handler of anything that users can tap: `onPress={ignoreAccidentalTaps(close)}`. `Touchable` and `AppText`
 * already do this.
 */
export const ignoreAccidentalTaps = (onPress: PressHandler | null | undefined): PressHandler | undefined =>
  onPress ? (event) => void (acceptTap(event) && onPress(event)) : undefined;
