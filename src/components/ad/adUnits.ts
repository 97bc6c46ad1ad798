import { config } from '@/platform/config';
import type { AdUnit } from './adUnitPath';

const { AD_NETWORK_CODE: network, AD_APP_WORD: word } = config;
const IOS = { app: 'iPhoneAPP', system: 'iOS' };
const ANDROID = { app: 'AndroidAPP', system: 'AOS' };

const bothPlatforms = (path: (names: typeof IOS) => string): AdUnit => ({
  iOSAdCode: path(IOS),
  androidAdCode: path(ANDROID),
});

/** The ad units of one kind of page. */
function unitsOf(kind: 'Movie' | 'Show' | 'Cast' | 'Crew' | 'News' | 'Review' | 'Listicle') {
  const slot = (label: string) =>
    bothPlatforms(
      ({ app, system }) => `/${network}/${word}_${app}_${kind}_Detail/${word}_${system}_APP_${kind}_${label}`,
    );
  return {
    headerBanner: slot('Header'),
    mediumRectangle_1: slot('Mrec_1'),
    mediumRectangle_2: slot('Mrec_2'),
  };
}

const customUnit = (name: string) => bothPlatforms(({ app }) => `/${network}/${word}_${app}_${name}_Custom`);

export const movieAdCodes = { ...unitsOf('Movie'), mediumRectangle_3: customUnit('Moviedetail') };
export const showAdCodes = { ...unitsOf('Show'), mediumRectangle_3: customUnit('ShowDetail') };
export const castAdCodes = unitsOf('Cast');
export const crewAdCodes = unitsOf('Crew');
export const newsAdCodes = unitsOf('News');
export const reviewAdCodes = unitsOf('Review');
export const listicleAdCodes = unitsOf('Listicle');
