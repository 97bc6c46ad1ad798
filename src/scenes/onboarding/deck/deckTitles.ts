import type { ValueOf } from '@/constants/shapes';
import type { deckRanking, TitleRecord } from '@/constants/records';
import { titleId } from '@/utils/title/titleFacts';

/** Returns the films and series to rate, in the editors' order. */
export const getDeckTitles = ({ rank = [] }: ValueOf<typeof deckRanking>): TitleRecord[] =>
  [...rank]
    .sort((row, other) => (row.order ?? 0) - (other.order ?? 0))
    .flatMap((row) => row.show ?? row.movie ?? [])
    // Without an ID, a rating couldn't be matched to its title later.
    .filter(titleId);
