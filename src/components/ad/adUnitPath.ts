import { platformName } from '@/platform/platformName';

/** A place for ads, as the ad server calls it on each kind of phone. */
export type AdUnit = { iOSAdCode: string; androidAdCode: string };

export const adUnitPath = ({ iOSAdCode, androidAdCode }: AdUnit): string =>
  platformName() === 'ios' ? iOSAdCode : androidAdCode;
