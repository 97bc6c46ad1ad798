import type { ProviderRecord, RankingResponse } from '@/constants/records';

/** The services of a ranking, in the server's order. */
export const getRankedServices = ({ rank }: RankingResponse): ProviderRecord[] =>
  (rank ?? []).flatMap(({ provider }) => provider ?? []);
