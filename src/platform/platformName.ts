export type PlatformName = 'android' | 'ios';

const asked = new URLSearchParams(globalThis.location?.search).get('platform');

/** Servers, texts and branches know two platforms. The browser stands in for either. */
export const platformName = (): PlatformName => (asked === 'ios' ? 'ios' : 'android');
