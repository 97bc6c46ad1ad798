import { getHost } from '../utils/urls';

/** Whether this is an http(s) URL. The app must not open others, such as "javascript:", which could run code in it. */
export const isWebUrl = (url: string | undefined): boolean => !!url && !!getHost(url);
