/**
 * Whether this link is for the app itself. Phones also pass the app sign-in callbacks for SDKs, which have schemes
 * of their own, and other apps may send URLs such as "javascript:".
 */
export const isAppLink = (link: string): boolean => /^\s*(strimzo|https?):/i.test(link);
