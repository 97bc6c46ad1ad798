import { analyticsTracker } from '@/analytics/analyticsTracker';
import { parseBody, plainRequest } from '@/api/plainRequest';
import { record, text, type ValueOf } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { userCurrentCountry } from '@/store/actions/titles';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';

/** The location of the device's IP address. The app sends the country to partners with each title that it plays. */
const countryLookup = record({ region: text, regionName: text, country: text });
export type CountryLookup = ValueOf<typeof countryLookup>;

async function fetchCountry(): Promise<CountryLookup> {
  const params = { key: config.GEO_LOCATION_KEY };
  const country = parseBody(countryLookup, await plainRequest.get(config.GEO_LOCATION_URL, { params }));
  store.dispatch(userCurrentCountry(country));
  return country;
}

let runningLookup: Promise<CountryLookup> | undefined;

/**
 * Concurrent callers share one request: the first start needs the country and the default languages at the same time.
 */
export const lookUpCountry = (): Promise<CountryLookup> =>
  (runningLookup ??= fetchCountry().finally(() => (runningLookup = undefined)));

/**
 * Returns the code of the user's region, or "" if it's unknown. Doesn't report outcomes that are in `reported` again.
 */
export async function findRegion(userId: string, reported = new Set<string>()): Promise<string> {
  const report = (eventAction: string, eventLabel: string) => {
    if (reported.has(eventAction)) return;
    reported.add(eventAction);
    analyticsTracker.track('location_received_status', { eventAction, eventLabel });
  };
  try {
    const { region = '', regionName = '' } = await lookUpCountry();
    report('Success', regionName);
    return region;
  } catch (error) {
    logIfBug(error);
    report('failure', `/U/${userId}/D/${deviceInfo.uniqueId()}`);
    return '';
  }
}
