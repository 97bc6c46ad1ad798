import { platformName } from '@/platform/platformName';

/** An ad unit's path on the ad server, for each platform. */
export type AdUnit = { iOSAdCode: string; androidAdCode: string };

export const getAdUnitPath = ({ iOSAdCode, androidAdCode }: AdUnit): string =>
  platformName() === 'ios' ? iOSAdCode : androidAdCode;
