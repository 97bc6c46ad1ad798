import { readLink } from './readLink';

type Arrival = { link: string; at: number };

/** Nobody taps a push and finds the same link elsewhere within this time. */
const SAME_TAP = 5000;

/**
 * A tapped push arrives twice: as a push and, because it has started or woken the app, as a link of the system. Either can
 * come first. The answer tells whether this is the second time.
 */
export function repetitionOfPush(clock = Date.now) {
  const arrivals: Partial<Record<'push' | 'link', Arrival>> = {};
  return (way: 'push' | 'link', address: string): boolean => {
    const link = readLink(address).path ?? address;
    const other = way === 'push' ? 'link' : 'push';
    const first = arrivals[other];
    if (first?.link === link && clock() - first.at < SAME_TAP) {
      delete arrivals[other];
      return true;
    }
    arrivals[way] = { link, at: clock() };
    return false;
  };
}
