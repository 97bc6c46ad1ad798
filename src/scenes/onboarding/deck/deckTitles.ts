import type { ValueOf } from '@/constants/shapes';
import type { deckRankingResponse, TitleRecord } from '@/constants/records';
import { getTitleId } from '@/utils/title/titleFacts';

/** Returns the films and series to rate, in the editors' order. */
export const getDeckTitles = ({ rank = [] }: ValueOf<typeof deckRankingResponse>): TitleRecord[] =>
  [...rank]
    .sort((a, b) => (a.order ?? 0) - (b.order ?? 0))
    .flatMap((entry) => entry.show ?? entry.movie ?? [])
    // Without an ID, the app couldn't match a rating to its title.
    .filter(getTitleId);
