/** The phone apps have their fonts built in. See `app.config.ts`. */
export const loadFonts = async (): Promise<void> => {};
