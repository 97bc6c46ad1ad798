import { getHost } from '../utils/urls';

/** Whether this is an http(s) URL. Don't load others in the app, because "javascript:" URLs could run code there. */
export const isWebUrl = (url: string | undefined): boolean => !!url && !!getHost(url);
