import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';

/** Returns how many cards are visible in a row before it is scrolled. The last one may be cut off. */
export const countVisibleCards = (cardWidth: number, gap: number, rowWidth = layout.SCREEN_WIDTH): number =>
  Math.ceil((rowWidth - PAGE_MARGIN) / (cardWidth + gap));
