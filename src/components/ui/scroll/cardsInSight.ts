import { layout } from '@/theme/layout';
import { PAGE_EDGE } from '@/theme/pageEdge';

/** How many cards a row shows before somebody moves it. The last one looks out from the edge. */
export const cardsInSight = (cardWidth: number, gap: number, rowWidth = layout.SCREEN_WIDTH): number =>
  Math.ceil((rowWidth - PAGE_EDGE) / (cardWidth + gap));
