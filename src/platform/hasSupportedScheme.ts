/**
 * Whether the app handles links with this scheme. The app also receives the callbacks of sign-in SDKs, which have their
 * own schemes, and other apps may send it URLs such as "javascript:".
 */
export const hasSupportedScheme = (link: string): boolean => /^\s*(strimzo|https?):/i.test(link);
