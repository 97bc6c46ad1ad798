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

/** In lists of critics' reviews, only this type can open in the app. */
export const REVIEW_TYPE = {
  SYNDICATED: 'critics',
} as const;
