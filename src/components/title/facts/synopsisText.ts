import { decodeHTMLEntities } from '@/constants/htmlEntities';
import { removeHTMLTags } from '@/utils/text';

/** In characters. Only a synopsis that is longer than this is cut to `MAX_COLLAPSED_LINES`. */
const TRUNCATION_THRESHOLD = 110;
/** Leaves room for "Read more". Twice its length, because some lines fit fewer characters than the first. */
const RESERVED_LENGTH = 25;
export const MAX_COLLAPSED_LINES = 3;

/** Editors enter a single character if a page should have no synopsis. */
export const isBlankSynopsis = (text: string): boolean => text.length < 2;

export const isLongSynopsis = (text: string): boolean => text.length > TRUNCATION_THRESHOLD;

/**
 * Returns the start of the text, cut after a whole word so that "Read more" fits after it. `lines` contains the text
 * of each laid-out line.
 */
export function truncateSynopsis(text: string, lines: readonly string[]): string {
  if (lines.length < 2 || !isLongSynopsis(text)) return text;
  const estimatedMaxLength = MAX_COLLAPSED_LINES * lines[0].length - RESERVED_LENGTH;
  const visibleLength = lines.slice(0, MAX_COLLAPSED_LINES).join('').length;
  // The visible lines are measured, not estimated, so only reserve the length of "Read more" itself.
  const maxLength =
    lines.length < MAX_COLLAPSED_LINES
      ? estimatedMaxLength
      : Math.min(estimatedMaxLength, visibleLength - RESERVED_LENGTH / 2);
  if (maxLength <= 0 || maxLength >= text.length) return text;
  return text.slice(0, maxLength).replace(/\s+\S*$/, '');
}

/** Tags that end a line. */
const BLOCK_TAGS = /<\/?(?:br|p|div|li|ul|ol|h\d)\b[^>]*>/gi;

/** Converts the server's HTML to plain text. Lines and paragraphs are separated by a space. */
export const getPlainText = (html?: string | null): string =>
  decodeHTMLEntities(removeHTMLTags(html?.replace(BLOCK_TAGS, ' ')) || '')
    .replace(/\s+/g, ' ')
    .trim();
