import { decodeHTMLEntities } from '@/constants/entities';
import { removeHTMLTags } from '@/utils/text';

/** Longer texts end with a link to the rest. */
const SHORT_TEXT = 110;
/** The characters that the link takes up in the last line. */
const ROOM_FOR_LINK = 25;
export const LINES_OF_LONG_TEXT = 3;

/** Editors enter a single character to leave the text out. */
export const isBlank = (text: string): boolean => text.length < 2;

export const isLongText = (text: string): boolean => text.length > SHORT_TEXT;

/**
 * Returns the start of the text, cut at a word so that the link fits. `lines` is the text as laid out. The first line
 * shows how much fits on a line, but a later line that ends early, such as at the end of a paragraph, leaves less room.
 */
export function openingOf(text: string, lines: readonly string[]): string {
  if (lines.length < 2 || !isLongText(text)) return text;
  const byFirstLine = LINES_OF_LONG_TEXT * lines[0].length - ROOM_FOR_LINK;
  const all = lines.slice(0, LINES_OF_LONG_TEXT).join('').length;
  const room =
    lines.length < LINES_OF_LONG_TEXT ? byFirstLine : Math.min(byFirstLine, all - ROOM_FOR_LINK / 2);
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
