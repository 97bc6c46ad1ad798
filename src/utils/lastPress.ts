import type { GestureResponderEvent } from 'react-native';
import { createRunTracker } from './runTracker';

// Share sheets and web pages may take a moment to open over the app.
const presses = createRunTracker();
let getCurrentPage = (): string | undefined => undefined;

/** Called by the app to provide the page in front. */
export const setCurrentPageGetter = (find: typeof getCurrentPage): void => void (getCurrentPage = find);

/** Returns a function that tells whether the result is still wanted: no other such press since, and the same page. */
export function trackLatestPress(): () => boolean {
  const isNewest = presses.begin();
  const page = getCurrentPage();
  return () => isNewest() && getCurrentPage() === page;
}

/** Taps closer than this, in milliseconds and points, are quick taps. The buttons on a card are 38 points apart. */
const QUICK = 300;
const NEAR = 30;

type Press = (event: GestureResponderEvent) => void;

let lastTap = { at: -Infinity, x: 0, y: 0, button: undefined as unknown };

/**
 * Ignores accidental taps. Users tap again when nothing happens at once, and may then hit something that has just
 * appeared, such as the page opened by the first tap. So quick taps only count for the button that the first one hit.
 */
function isIntentionalTap({
  nativeEvent,
  timeStamp = 0,
  currentTarget,
}: Partial<GestureResponderEvent>): boolean {
  // Keyboards and screen readers press without a position.
  if (!nativeEvent?.pageX) return true;
  // When the finger touched the screen, which a busy phone reports late. In browsers, the event itself has the time.
  const { pageX: x, pageY: y, timestamp: at = timeStamp } = nativeEvent;
  const isNext = Math.abs(at - lastTap.at) < QUICK && Math.hypot(x - lastTap.x, y - lastTap.y) < NEAR;
  lastTap = { at, x, y, button: isNext ? lastTap.button : currentTarget };
  return lastTap.button === currentTarget;
}

/** For taps that only reveal something, such as controls, so that a quick second tap can press it. */
export const forgetLastTap = (): void => void (lastTap.at = -Infinity);

/** Wraps the handler of anything users can tap: `onPress={ignoreAccidentalTaps(close)}`. Built into `Touchable` and `AppText`. */
export const ignoreAccidentalTaps = (press: Press | null | undefined): Press | undefined =>
  press ? (event) => void (isIntentionalTap(event) && press(event)) : undefined;
