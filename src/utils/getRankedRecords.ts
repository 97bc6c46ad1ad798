import type { RankingResponse, RankingRow } from '@/constants/records';

/** The records of one kind, in the editors' order. */
export function getRankedRecords<Field extends keyof RankingRow>(
  { rank }: RankingResponse,
  field: Field,
): NonNullable<RankingRow[Field]>[] {
  return [...(rank ?? [])]
    .sort((row, other) => (row.order ?? 0) - (other.order ?? 0))
    .flatMap((row) => row[field] ?? []) as NonNullable<RankingRow[Field]>[];
}
