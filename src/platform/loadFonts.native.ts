/** Phone builds include the fonts. See `app.config.ts`. */
export const loadFonts = async (): Promise<void> => {};
