import { decodeHTMLEntities } from '@/constants/entities';
import { removeHTMLTags } from '@/utils/text';

/** Longer texts end with a link to the rest. */
const MAX_SHORT_LENGTH = 110;
/** The characters that the link takes up in the last line. */
const LINK_LENGTH = 25;
export const MAX_COLLAPSED_LINES = 3;

/** Editors enter a single character to leave the text out. */
export const isBlank = (text: string): boolean => text.length < 2;

export const isLongText = (text: string): boolean => text.length > MAX_SHORT_LENGTH;

/**
 * Returns the start of the text, cut at a word so that the link fits. `lines` is the text as laid out. The first line
 * shows how much fits on a line, but a later line that ends early, such as at the end of a paragraph, leaves less room.
 */
export function truncateSynopsis(text: string, lines: readonly string[]): string {
  if (lines.length < 2 || !isLongText(text)) return text;
  const byFirstLine = MAX_COLLAPSED_LINES * lines[0].length - LINK_LENGTH;
  const all = lines.slice(0, MAX_COLLAPSED_LINES).join('').length;
  const room =
    lines.length < MAX_COLLAPSED_LINES ? byFirstLine : Math.min(byFirstLine, all - LINK_LENGTH / 2);
  if (room <= 0 || room >= text.length) return text;
  return text.slice(0, room).replace(/\s+\S*$/, '');
}

/** Tags that end a line. All others are inline. */
const BREAKS = /<\/?(?:br|p|div|li|ul|ol|h\d)\b[^>]*>/gi;

/** Converts the server's HTML to plain text, for `shortSynopsis`. Lines and paragraphs are separated by a space. */
export const plainSynopsis = (html?: string | null): string =>
  decodeHTMLEntities(removeHTMLTags(html?.replace(BREAKS, ' ')) || '')
    .replace(/\s+/g, ' ')
    .trim();
