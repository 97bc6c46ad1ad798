import type { ProviderRecord, RankingResponse } from '@/constants/records';

export const getRankedServices = ({ rank }: RankingResponse): ProviderRecord[] =>
  (rank ?? []).flatMap(({ provider }) => provider ?? []);
