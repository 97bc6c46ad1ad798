export type PlatformName = 'android' | 'ios';

const requestedPlatform = new URLSearchParams(globalThis.location?.search).get('platform');

/** The app only distinguishes two platforms. Browsers act as Android, or as an iPhone with `?platform=ios`. */
export const platformName = (): PlatformName => (requestedPlatform === 'ios' ? 'ios' : 'android');
