/**
 * Whether a link is meant for the app. Others are URLs such as "javascript:", or callbacks from other apps to an SDK,
 * which use the SDK's own scheme.
 */
export const isAppLink = (link: string): boolean => /^\s*(strimzo|https?):/i.test(link);
