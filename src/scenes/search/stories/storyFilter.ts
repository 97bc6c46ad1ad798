/** The indexes refer to `STORY_KINDS` and `STORY_SOURCES`. */
export type StoryFilter = { kindIndex: number; sourceIndex: number; isNewestFirst: boolean };

export const NO_STORY_FILTER: StoryFilter = { kindIndex: 0, sourceIndex: 0, isNewestFirst: false };

export const STORY_KINDS = [
  { label: 'All', type: 'story' },
  { label: 'News', type: 'news' },
  { label: 'Reviews', type: 'review' },
  { label: 'Lists', type: 'listicle' },
  { label: 'Quiz', type: 'quiz' },
  { label: 'Podcast', type: 'podcast' },
];

/** `source` is the server's name for the source, which may be spelled differently. */
export const STORY_SOURCES = [
  { label: 'All', source: 'all' },
  { label: 'Strimzo', source: 'Strimzo' },
  { label: 'Kolvar Express', source: 'Kolvar Express' },
  { label: 'Screen Almanac', source: 'Screen Almanac' },
  { label: 'Masala Reel', source: 'Masalareel' },
  { label: 'Daily Quill', source: 'Daily Quill' },
];
