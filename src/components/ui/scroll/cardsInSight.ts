import { layout } from '@/theme/layout';
import { PAGE_EDGE } from '@/theme/pageEdge';

/** Returns how many cards are visible in a row before it is scrolled. The last one may be cut off. */
export const cardsInSight = (cardWidth: number, gap: number, rowWidth = layout.SCREEN_WIDTH): number =>
  Math.ceil((rowWidth - PAGE_EDGE) / (cardWidth + gap));
