import { parseLink } from './parseLink';

/** `target` is the path on our website, or the URL of another site. */
type Arrival = { target: string; at: number };

/** If a push and a link to the same page arrive within this time, they count as one tap. */
const DUPLICATE_WINDOW = 5000;

/**
 * A tapped push arrives twice, in either order: as a push and, because it started or woke the app, as a system link.
 * Call the returned function once for each arrival. It returns true if this is the second of the two.
 */
export function createDuplicatePushDetector(getTime = Date.now) {
  const arrivals: Partial<Record<'push' | 'link', Arrival>> = {};
  return (source: 'push' | 'link', url: string): boolean => {
    const target = parseLink(url).path ?? url;
    const otherSource = source === 'push' ? 'link' : 'push';
    const otherArrival = arrivals[otherSource];
    if (otherArrival?.target === target && getTime() - otherArrival.at < DUPLICATE_WINDOW) {
      delete arrivals[otherSource];
      return true;
    }
    arrivals[source] = { target, at: getTime() };
    return false;
  };
}
