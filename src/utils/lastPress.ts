import type { GestureResponderEvent } from 'react-native';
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

/** Milliseconds and points between two taps of somebody in a hurry. The buttons of a card lie 38 points apart. */
const QUICK = 300;
const NEAR = 30;

type Press = (event: GestureResponderEvent) => void;

let lastTap = { at: -Infinity, x: 0, y: 0, button: undefined as unknown };

/**
 * People tap once more when nothing happens at once. By then something else can lie there, such as the page that the first
 * tap has opened, and that was not meant. So taps in quick succession count only for the button that was there at the first.
 */
function isMeant({ nativeEvent, timeStamp = 0, currentTarget }: Partial<GestureResponderEvent>): boolean {
  // Keys and screen readers press without a place.
  if (!nativeEvent?.pageX) return true;
  // The time of the finger, of which a busy phone hears late. In a browser, the event itself has it.
  const { pageX: x, pageY: y, timestamp: at = timeStamp } = nativeEvent;
  const isNext = Math.abs(at - lastTap.at) < QUICK && Math.hypot(x - lastTap.x, y - lastTap.y) < NEAR;
  lastTap = { at, x, y, button: isNext ? lastTap.button : currentTarget };
  return lastTap.button === currentTarget;
}

/** For a tap that only brings something into sight, so that the next one is meant for that. */
export const forgetTap = (): void => void (lastTap.at = -Infinity);

/** Whatever a finger can press goes by this: `onPress={whenMeant(close)}`. `Touchable` and `AppText` do by themselves. */
export const whenMeant = (press: Press | null | undefined): Press | undefined =>
  press ? (event) => void (isMeant(event) && press(event)) : undefined;
