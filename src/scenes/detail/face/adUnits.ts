import { config } from '@/platform/config';

type AdUnit = { iOSAdCode: string; androidAdCode: string };
type AdUnitTable = Record<
  'headerBanner' | 'mediumRectangle_1' | 'mediumRectangle_2' | 'mediumRectangle_3',
  AdUnit
>;

const { AD_NETWORK_CODE: network, AD_APP_WORD: word } = config;
const IOS = { app: 'iPhoneAPP', system: 'iOS' };
const ANDROID = { app: 'AndroidAPP', system: 'AOS' };

/** The places for ads on the pages of films and of series, as the ad server calls them. */
function unitsOf(kind: 'Movie' | 'Show', customUnit: string): AdUnitTable {
  const bothPlatforms = (path: (names: typeof IOS) => string): AdUnit => ({
    iOSAdCode: path(IOS),
    androidAdCode: path(ANDROID),
  });
  const slot = (label: string) =>
    bothPlatforms(
      ({ app, system }) => `/${network}/${word}_${app}_${kind}_Detail/${word}_${system}_APP_${kind}_${label}`,
    );
  return {
    headerBanner: slot('Header'),
    mediumRectangle_1: slot('Mrec_1'),
    mediumRectangle_2: slot('Mrec_2'),
    mediumRectangle_3: bothPlatforms(({ app }) => `/${network}/${word}_${app}_${customUnit}_Custom`),
  };
}

export const movieAdCodes = unitsOf('Movie', 'Moviedetail');
export const showAdCodes = unitsOf('Show', 'ShowDetail');
