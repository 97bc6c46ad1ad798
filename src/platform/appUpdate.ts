/** Lets the store load a newer version, if it has one, while the app stays usable. Android only. */
export const loadUpdate = async (): Promise<void> => {};
