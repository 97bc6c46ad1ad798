import { config } from '@/platform/config';
import type { AdUnit } from './adUnitPath';

const { AD_NETWORK_CODE: networkCode, AD_APP_WORD: appName } = config;
const IOS = { app: 'iPhoneAPP', system: 'iOS' };
const ANDROID = { app: 'AndroidAPP', system: 'AOS' };

const createAdUnit = (getPath: (names: typeof IOS) => string): AdUnit => ({
  iOSAdCode: getPath(IOS),
  androidAdCode: getPath(ANDROID),
});

function createPageAdUnits(kind: 'Movie' | 'Show' | 'Cast' | 'Crew' | 'News' | 'Review' | 'Listicle') {
  const createSlotUnit = (slot: string) =>
    createAdUnit(
      ({ app, system }) =>
        `/${networkCode}/${appName}_${app}_${kind}_Detail/${appName}_${system}_APP_${kind}_${slot}`,
    );
  return {
    headerBanner: createSlotUnit('Header'),
    mediumRectangle_1: createSlotUnit('Mrec_1'),
    mediumRectangle_2: createSlotUnit('Mrec_2'),
  };
}

const createCustomUnit = (name: string) =>
  createAdUnit(({ app }) => `/${networkCode}/${appName}_${app}_${name}_Custom`);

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
