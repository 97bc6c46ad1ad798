import { getHost } from '../utils/urls';

/** URLs such as "javascript:" would run inside the app, so it only shows ordinary web pages. */
export const isWebPage = (address: string | undefined): boolean => !!address && !!getHost(address);
