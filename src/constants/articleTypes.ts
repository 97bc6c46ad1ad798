/** The types of blocks in an article body. */
export const CONTENT_DETAILS_SECTION_TYPE = {
  PARAGRAPH: 'paragraph',
  HEADING: 'heading',
  IMAGE: 'image',
  VIDEO: 'video',
  FACEBOOK: 'facebook',
  TWITTER: 'twitter',
  INSTAGRAM: 'instagram',
} as const;

/** Syndicated reviews open on our own review page. */
export const REVIEW_TYPE = {
  SYNDICATED: 'critics',
} as const;
