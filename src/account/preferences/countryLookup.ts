import { analyticsTracker } from '@/analytics/analyticsTracker';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import { record, text, type ValueOf } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { userCurrentCountry } from '@/store/actions/titles';
import { store } from '@/store/store';
import { noteCaught } from '@/utils/caught';

/** Where the device's network address is, as the geolocation service tells. Partners hear it with each title played. */
const countryLookup = record({ region: text, regionName: text, country: text });
export type CountryLookup = ValueOf<typeof countryLookup>;

async function askForCountry(): Promise<CountryLookup> {
  const params = { key: config.GEO_LOCATION_KEY };
  const country = bodyInShape(countryLookup, await plainRequest.get(config.GEO_LOCATION_URL, { params }));
  store.dispatch(userCurrentCountry(country));
  return country;
}

let running: Promise<CountryLookup> | undefined;

/** A first start asks twice at once, for the user's country and for their first languages. One request serves both. */
export const lookUpCountry = (): Promise<CountryLookup> =>
  (running ??= askForCountry().finally(() => (running = undefined)));

/** The code of the region that somebody is in, "" when nobody can tell. No outcome in `reported` is reported again. */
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
    noteCaught(error);
    report('failure', `/U/${userId}/D/${deviceInfo.uniqueId()}`);
    return '';
  }
}
