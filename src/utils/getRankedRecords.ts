import type { RankingResponse, RankingEntry } from '@/constants/records';

/** The records of one kind, in the editors' order. */
export function getRankedRecords<Field extends keyof RankingEntry>(
  { rank }: RankingResponse,
  field: Field,
): NonNullable<RankingEntry[Field]>[] {
  return [...(rank ?? [])]
    .sort((row, other) => (row.order ?? 0) - (other.order ?? 0))
    .flatMap((row) => row[field] ?? []) as NonNullable<RankingEntry[Field]>[];
}
