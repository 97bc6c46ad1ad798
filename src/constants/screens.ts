/**
 * Page names that tell lists, cards, sorting, filters and analytics which page they're on. Saved state and servers use
 * the values, several of which differ from their keys.
 */
export const SCREENS = {
  HOME: 'Home',
  FOR_YOU: 'ForYou',
  NEW: 'New',
  FOR_YOU_SHOWS_AND_MOVIES: 'Providers',
  PROFILE_LIKED_MOVIES: 'Profile',
  WATCHLIST: 'WatchList',
  SIMILAR_TITLES: 'SimilarMovies',
  SIMILAR_MOVIES: 'SimilarMovie',
  SIMILAR_SHOWS: 'SimilarShows',
  MOVIE_DETAIL: 'MovieDetail',
  CAST: 'Cast',
  CREW: 'Crew',
  CAST_DETAIL: 'CastDetail',
  MOVIES_AND_SHOWS: 'MoviesAndShows',
  POPULAR_FOR: 'PopularFor',
  CAST_AND_CREWS: 'Trending Celebs',
  CRITIC_REVIEWS: 'Critic Reviews',
  TOP_ORIGINALS: 'Top Originals',
  TIME_TO_KILL: 'Time To Kill',
  NEWS: 'News',
  REVIEWS: 'Reviews',
  LISTICLES: 'Listicles',
  INTERVIEWS: 'Interviews',
} as const;
