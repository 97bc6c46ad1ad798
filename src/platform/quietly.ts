/** Runs a call to an outside SDK at once. That it fails, now or later, is nothing to the app. */
export const quietly = (call: () => unknown): void => void (async () => call())().catch(() => {});
