/** Downloads an update from the store, if there is one, while the app stays usable. Android only. */
export const downloadUpdate = async (): Promise<void> => {};
