import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { getProviders, sortProvidersByUserPreference } from '@/utils/title/showings';

/** The services that show the title, the user's own first. */
export function useShowings(title: TitleRecord, showingsOf = getProviders): WhereToWatchEntry[] {
  const selectedProviders = useSelector(
    (state: RootState) => getOnboardingData(state).ottProviders.selectedProviders,
  );
  return useMemo(
    () => sortProvidersByUserPreference(showingsOf(title), selectedProviders),
    [title, showingsOf, selectedProviders],
  );
}
