import { config } from '@/platform/config';
import type { AdUnit } from './adUnitPath';

const { AD_NETWORK_CODE: network, AD_APP_WORD: word } = config;
const IOS = { app: 'iPhoneAPP', system: 'iOS' };
const ANDROID = { app: 'AndroidAPP', system: 'AOS' };

const forBothPlatforms = (path: (names: typeof IOS) => string): AdUnit => ({
  iOSAdCode: path(IOS),
  androidAdCode: path(ANDROID),
});

/** The ad units of one kind of page. */
function createPageAdUnits(kind: 'Movie' | 'Show' | 'Cast' | 'Crew' | 'News' | 'Review' | 'Listicle') {
  const slot = (label: string) =>
    forBothPlatforms(
      ({ app, system }) => `/${network}/${word}_${app}_${kind}_Detail/${word}_${system}_APP_${kind}_${label}`,
    );
  return {
    headerBanner: slot('Header'),
    mediumRectangle_1: slot('Mrec_1'),
    mediumRectangle_2: slot('Mrec_2'),
  };
}

const createCustomUnit = (name: string) =>
  forBothPlatforms(({ app }) => `/${network}/${word}_${app}_${name}_Custom`);

export const movieAdCodes = {
  ...createPageAdUnits('Movie'),
  mediumRectangle_3: createCustomUnit('Moviedetail'),
};
export const showAdCodes = {
  ...createPageAdUnits('Show'),
  mediumRectangle_3: createCustomUnit('ShowDetail'),
};
export const castAdCodes = createPageAdUnits('Cast');
export const crewAdCodes = createPageAdUnits('Crew');
export const newsAdCodes = createPageAdUnits('News');
export const reviewAdCodes = createPageAdUnits('Review');
export const listicleAdCodes = createPageAdUnits('Listicle');
