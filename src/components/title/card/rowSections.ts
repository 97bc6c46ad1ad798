type RowSection = {
  /** What a tap on a card does. */
  opens: 'details' | 'trailer' | 'quickView' | 'shortFilm';
  /** Landscape pictures, with other facts on and under them. */
  isWide?: boolean;
  /** Titles to watch without a plan. */
  isFree?: boolean;
  /** The same titles for everybody, whatever languages they have chosen. */
  isForAllLanguages?: boolean;
};

/** The rows of Home whose cards are not like others, by the key that the server gives them. */
const SECTIONS: Record<string, RowSection> = {
  widget_trailers: { opens: 'trailer', isWide: true },
  widget_free_movies: { opens: 'quickView', isWide: true, isFree: true },
  widget_free_shows: { opens: 'quickView', isWide: true, isFree: true, isForAllLanguages: true },
  widget_short_films: { opens: 'shortFilm', isWide: true, isFree: true, isForAllLanguages: true },
  widget_xXX: { opens: 'details', isForAllLanguages: true },
};

const ANY_OTHER: RowSection = { opens: 'details' };

export const rowSection = (section = ''): RowSection =>
  Object.hasOwn(SECTIONS, section) ? SECTIONS[section] : ANY_OTHER;
