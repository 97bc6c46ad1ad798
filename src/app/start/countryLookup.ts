import { plainRequest } from '@/api/plainRequest';
import { config } from '@/platform/config';

/** Where the device's network address is, as the geolocation service tells. */
export type CountryLookup = { region?: string; regionName?: string; country?: string };

export async function lookUpCountry(): Promise<CountryLookup> {
  const params = { key: config.GEO_LOCATION_KEY };
  return (await plainRequest.get<CountryLookup>(config.GEO_LOCATION_URL, { params, timeout: 10_000 })).data;
}
