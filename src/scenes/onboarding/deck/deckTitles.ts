import type { ValueOf } from '@/constants/shapes';
import type { deckRanking, TitleRecord } from '@/constants/records';
import { titleId } from '@/utils/title/titleFacts';

/** The films and series to rate, in the order that the editors gave them. */
export const titlesOf = ({ rank = [] }: ValueOf<typeof deckRanking>): TitleRecord[] =>
  [...rank]
    .sort((row, other) => (row.order ?? 0) - (other.order ?? 0))
    .flatMap((row) => row.show ?? row.movie ?? [])
    // Nobody could say later which one was liked.
    .filter(titleId);
