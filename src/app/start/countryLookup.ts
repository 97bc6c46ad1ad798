import { bodyInShape, plainRequest } from '@/api/plainRequest';
import { record, text, type ValueOf } from '@/constants/shapes';
import { config } from '@/platform/config';

/** Where the device's network address is, as the geolocation service tells. */
const countryLookup = record({ region: text, regionName: text, country: text });
export type CountryLookup = ValueOf<typeof countryLookup>;

export async function lookUpCountry(): Promise<CountryLookup> {
  const params = { key: config.GEO_LOCATION_KEY };
  const answer = await plainRequest.get(config.GEO_LOCATION_URL, { params, timeout: 10_000 });
  return bodyInShape(countryLookup, answer);
}
