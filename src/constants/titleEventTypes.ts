/** Analytics events are named after these actions. */
export const EVENT_TYPE = {
  LIKE: 'like',
  UNLIKE: 'unlike',
  DISLIKE: 'dislike',
  HIDE: 'hide',
  UNHIDE: 'unhide',
  MOVIE_TRAILER_PLAY: 'movie_trailer_play',
  SHOW_TRAILER_PLAY: 'show_trailer_play',
} as const;
