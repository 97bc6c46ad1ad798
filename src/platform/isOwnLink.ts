/**
 * Other apps also call SDKs back by a link, whose scheme is the SDK's own. Those are none of our business, and neither is
 * an address such as "javascript:".
 */
export const isOwnLink = (link: string): boolean => /^\s*(strimzo|https?):/i.test(link);
