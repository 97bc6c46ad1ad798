import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { getProviders, sortProvidersByUserPreference } from '@/utils/title/showings';

/** Where the title can be watched, the person's own services first. */
export function useShowings(title: TitleRecord): WhereToWatchEntry[] {
  const { selectedProviders } = useSelector(getOnboardingData).ottProviders;
  return useMemo(
    () => sortProvidersByUserPreference(getProviders(title), selectedProviders),
    [title, selectedProviders],
  );
}
