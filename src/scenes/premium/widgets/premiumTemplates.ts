export const isBannerTemplate = (template = '') => template.trim().toLowerCase() === 'subscription_banner';
export const isServiceTemplate = (template = '') => template.trim() === 'providers';

/** Templates whose impressions are reported. */
export const RECOMMENDATION_TEMPLATES = [
  'because_you_watched',
  'collaborative_filtering',
  'recommended_movies',
  'recommended_shows',
  'preferred_genre_movies_1',
  'preferred_language_movies_1',
  'preferred_genre_shows_1',
  'preferred_language_shows_1',
];
