/**
 * Whether a received link is for the app. The app also receives the callbacks of sign-in SDKs, which have their own
 * schemes, and other apps may send URLs such as "javascript:".
 */
export const isAppLink = (link: string): boolean => /^\s*(strimzo|https?):/i.test(link);
