type RowType = {
  opens: 'details' | 'trailer' | 'quickView' | 'shortFilm';
  /** The cards have landscape images, and show different facts from those in other rows. */
  isWide?: boolean;
  /** The titles can be watched without a plan. */
  isFree?: boolean;
  /** The titles don't depend on the user's languages. */
  ignoresUserLanguages?: boolean;
};

/** Home rows that differ from the default, by `section`. */
const ROW_TYPES: Record<string, RowType> = {
  widget_trailers: { opens: 'trailer', isWide: true },
  widget_free_movies: { opens: 'quickView', isWide: true, isFree: true },
  widget_free_shows: { opens: 'quickView', isWide: true, isFree: true, ignoresUserLanguages: true },
  widget_short_films: { opens: 'shortFilm', isWide: true, isFree: true, ignoresUserLanguages: true },
  widget_xXX: { opens: 'details', ignoresUserLanguages: true },
};

const DEFAULT_ROW_TYPE: RowType = { opens: 'details' };

export const getRowType = (section = ''): RowType =>
  Object.hasOwn(ROW_TYPES, section) ? ROW_TYPES[section] : DEFAULT_ROW_TYPE;
