export type PlatformName = 'android' | 'ios';

const requestedPlatform = new URLSearchParams(globalThis.location?.search).get('platform');

/** Servers, texts and code know two platforms. The browser can stand in for either. */
export const platformName = (): PlatformName => (requestedPlatform === 'ios' ? 'ios' : 'android');
