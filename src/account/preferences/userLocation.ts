import { analyticsTracker } from '@/analytics/analyticsTracker';
import { parseBody, httpRequest } from '@/api/httpRequest';
import { record, text } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { userCurrentCountry } from '@/store/actions/titles';
import type { CountryLookup } from '@/store/reducers/account';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';

/** The location of the device's IP address. Requests for streams include the country. */
const locationResponse = record({ region: text, regionName: text, country: text });

async function fetchAndStoreLocation(): Promise<CountryLookup> {
  const params = { key: config.GEO_LOCATION_KEY };
  const location = parseBody(locationResponse, await httpRequest.get(config.GEO_LOCATION_URL, { params }));
  store.dispatch(userCurrentCountry(location));
  return location;
}

let pendingLookup: Promise<CountryLookup> | undefined;

/**
 * Fetches the location, and stores it for all pages. Concurrent callers share one request, because the first launch
 * needs it both for the country and for the default languages.
 */
export const loadLocation = (): Promise<CountryLookup> =>
  (pendingLookup ??= fetchAndStoreLocation().finally(() => (pendingLookup = undefined)));

/**
 * Loads the location. Returns its region code, or "" if unknown. Reports the outcome to analytics. When you retry, pass
 * the same `reportedOutcomes`, so that each outcome is only reported once.
 */
export async function loadAndReportRegion(
  userId: string,
  reportedOutcomes = new Set<string>(),
): Promise<string> {
  const report = (eventAction: string, eventLabel: string) => {
    if (reportedOutcomes.has(eventAction)) return;
    reportedOutcomes.add(eventAction);
    analyticsTracker.track('location_received_status', { eventAction, eventLabel });
  };
  try {
    const { region = '', regionName = '' } = await loadLocation();
    report('Success', regionName);
    return region;
  } catch (error) {
    logIfBug(error);
    report('failure', `/U/${userId}/D/${deviceInfo.uniqueId()}`);
    return '';
  }
}
