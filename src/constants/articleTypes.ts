/** The blocks that an article body is made of. */
export const CONTENT_DETAILS_SECTION_TYPE = {
  PARAGRAPH: 'paragraph',
  HEADING: 'heading',
  IMAGE: 'image',
  VIDEO: 'video',
  FACEBOOK: 'facebook',
  TWITTER: 'twitter',
  INSTAGRAM: 'instagram',
} as const;

/** A syndicated review opens in our own review page. */
export const REVIEW_TYPE = {
  SYNDICATED: 'critics',
} as const;
