import { decodeHTMLEntities } from '@/constants/entities';
import { removeHTMLTags } from '@/utils/text';

/** Longer texts end in a link to the rest. */
const SHORT_TEXT = 110;
/** What the link takes of the last line. */
const ROOM_FOR_LINK = 25;
export const LINES_OF_LONG_TEXT = 3;

/** A single sign is an editor's way of leaving the text out. */
export const isBlank = (text: string): boolean => text.length < 2;

export const isLongText = (text: string): boolean => text.length > SHORT_TEXT;

/**
 * The beginning that leaves room for the link, up to the end of a word. `lines` is how the text was broken. The first
 * line tells how much fits into one; a paragraph that ends early in a later one leaves less room than that.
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

/** These end a line. All others stand inside a sentence. */
const BREAKS = /<\/?(?:br|p|div|li|ul|ol|h\d)\b[^>]*>/gi;

/** A server's HTML as running text, for `shortSynopsis`. Lines and paragraphs stay apart by a blank. */
export const plainSynopsis = (html?: string | null): string =>
  decodeHTMLEntities(removeHTMLTags(html?.replace(BREAKS, ' ')) || '')
    .replace(/\s+/g, ' ')
    .trim();
