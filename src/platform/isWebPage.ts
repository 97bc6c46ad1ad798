import { hostOf } from '../utils/webAddress';

/** Addresses such as "javascript:" would run inside the app, so only ordinary web pages are shown in it. */
export const isWebPage = (address: string | undefined): boolean => !!address && !!hostOf(address);
