/** Lets Google Play offer an update, if there is one, and download it while the app stays usable. Android only. */
export const offerUpdate = async (): Promise<void> => {};
