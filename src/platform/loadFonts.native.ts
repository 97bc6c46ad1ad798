/** Phones have the faces built in; see `app.config.ts`. */
export const loadFonts = async (): Promise<void> => {};
