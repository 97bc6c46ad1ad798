import { parseLink } from './parseLink';

type Arrival = { link: string; at: number };

/** A push and a link to the same page within this time come from one tap. */
const MAX_SAME_TAP_GAP = 5000;

/**
 * A tapped push arrives twice, in either order: as a push and, because it started or woke the app, as a system link.
 * Returns a function that tells whether an arrival is the second of the two.
 */
export function createPushDuplicateCheck(clock = Date.now) {
  const arrivals: Partial<Record<'push' | 'link', Arrival>> = {};
  return (way: 'push' | 'link', address: string): boolean => {
    const link = parseLink(address).path ?? address;
    const other = way === 'push' ? 'link' : 'push';
    const first = arrivals[other];
    if (first?.link === link && clock() - first.at < MAX_SAME_TAP_GAP) {
      delete arrivals[other];
      return true;
    }
    arrivals[way] = { link, at: clock() };
    return false;
  };
}
