import { analyticsTracker } from '@/analytics/analyticsTracker';
import { parseBody, plainRequest } from '@/api/plainRequest';
import { record, text, type ValueOf } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { userCurrentCountry } from '@/store/actions/titles';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';

/** The location of the device's IP address. Partners get the country with each title played. */
const countryLookup = record({ region: text, regionName: text, country: text });
export type CountryLookup = ValueOf<typeof countryLookup>;

async function askForCountry(): Promise<CountryLookup> {
  const params = { key: config.GEO_LOCATION_KEY };
  const country = parseBody(countryLookup, await plainRequest.get(config.GEO_LOCATION_URL, { params }));
  store.dispatch(userCurrentCountry(country));
  return country;
}

let running: Promise<CountryLookup> | undefined;

/** Concurrent callers share one request: the first start looks up the country and the default languages at once. */
export const lookUpCountry = (): Promise<CountryLookup> =>
  (running ??= askForCountry().finally(() => (running = undefined)));

/** Returns the code of the user's region, or "" if it's unknown. Outcomes in `reported` aren't reported again. */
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
