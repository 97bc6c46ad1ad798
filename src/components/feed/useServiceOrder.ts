import { useCallback } from 'react';
import { useSelector } from 'react-redux';
import type { WhereToWatchEntry } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { sortProvidersByUserPreference } from '@/utils/title/showings';

/** Puts the services that the person has chosen first. */
export function useServiceOrder() {
  const chosen = useSelector((state: RootState) => getOnboardingData(state).ottProviders.selectedProviders);
  return useCallback(
    (offers: WhereToWatchEntry[]) => sortProvidersByUserPreference(offers, chosen ?? []),
    [chosen],
  );
}
