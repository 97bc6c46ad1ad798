/** Types of titles, spelled as in the content server's `content_type`. */
export const CONTENT_TYPE = {
  WEB_SERIES: 'web-series',
  TV_SHOWS: 'tv-shows',
  SHOW: 'show',
  MOVIE: 'movie',
  SHORT_FILM: 'short_film',
  DOCUMENTARY: 'documentary',
} as const;

/** Types of editorial content and sports. Servers use both singular and plural. */
export const CONTENT = {
  NEWS: 'news',
  REVIEW: 'review',
  REVIEWS: 'reviews',
  INTERVIEW: 'interview',
  INTERVIEWS: 'interviews',
  LISTICLE: 'listicle',
  LISTICLES: 'listicles',
  QUIZ: 'quiz',
  PODCAST: 'podcast',
  SPORTS: 'sport',
} as const;

export const ACTOR_TYPE = {
  CAST: 'cast',
  CREW: 'crew',
} as const;
