export const SORT_BY = {
  RELEVANCE: 'relevance',
  STRIMZO_RATING: 'rating',
  RELEASE_YEAR: 'release_date',
  RELEASE_YEAR_RATING: 'release_year_rating',
  RELEASED: 'released',
  UPCOMING: 'upcoming',
} as const;

/** The panes of the Refine screen. The values are both headings and IDs. */
export const REFINE_DETAILS_SCREENS = {
  STREAMING_SERVICES: 'Streaming Services',
  LANGUAGES: 'Languages',
  GENRE: 'Genres',
  RATING: 'Rating',
  CONTENT_TYPE: 'Content Type',
  FREE_OR_PAID: 'Free/Paid',
  AIR_DATE: 'Air Date',
  QUALITY: 'Quality',
  PRICE: 'Price',
  RUNTIME_MINUTES: 'Runtime Minutes',
  CONTENT_RATINGS: 'Content Ratings',
  RELEASE_YEAR: 'Release Year',
} as const;
