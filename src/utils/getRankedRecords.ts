import type { RankingResponse, RankingEntry } from '@/constants/records';

/** The records of one kind from a ranking, such as its reviews, in the editors' order. */
export function getRankedRecords<Field extends keyof RankingEntry>(
  { rank }: RankingResponse,
  field: Field,
): NonNullable<RankingEntry[Field]>[] {
  return [...(rank ?? [])]
    .sort((entry, other) => (entry.order ?? 0) - (other.order ?? 0))
    .flatMap((entry) => entry[field] ?? []) as NonNullable<RankingEntry[Field]>[];
}
