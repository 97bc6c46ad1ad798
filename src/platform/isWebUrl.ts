import { getHost } from '../utils/urls';

/** Whether this is an http(s) URL. Web pages in the app must not load others: "javascript:" could run code in it. */
export const isWebUrl = (url: string | undefined): boolean => !!url && !!getHost(url);
