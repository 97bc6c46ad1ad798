/**
 * Whether the app handles links with this scheme. It also receives the callbacks of sign-in SDKs, which have their own
 * schemes, and other apps may send URLs such as "javascript:".
 */
export const hasSupportedScheme = (link: string): boolean => /^\s*(strimzo|https?):/i.test(link);
