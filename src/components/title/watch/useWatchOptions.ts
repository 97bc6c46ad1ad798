import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { getProviders, sortProvidersByUserPreference } from '@/utils/title/watchOptions';

/** Returns the title's watch options from active services. Those from the user's selected services come first. */
export function useWatchOptions(title: TitleRecord, getWatchOptions = getProviders): WhereToWatchEntry[] {
  const selectedProviders = useSelector(
    (state: RootState) => getOnboardingData(state).ottProviders.selectedProviders,
  );
  return useMemo(
    () => sortProvidersByUserPreference(getWatchOptions(title), selectedProviders),
    [title, getWatchOptions, selectedProviders],
  );
}
