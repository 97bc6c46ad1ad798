import { analyticsTracker } from '@/analytics/analyticsTracker';
import { getFilterConfig } from '@/components/filter/filterConfig';
import { getAppliedFilter } from '@/components/filter/filterPayload';
import { SCREENS } from '@/constants/screens';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { commaSeparatedValues } from '@/utils/values';

/** Reports a tap on "Filter". On For You, also reports the filter that is now applied. */
export function reportFilterClick(pageName: string): void {
  analyticsTracker.track('refine_cta_click', { eventAction: getFilterConfig(pageName).analyticsName });
  if (pageName !== SCREENS.FOR_YOU) return;

  // Report the applied filter, not the selection, because that starts with the user's preferred languages.
  const filter = getAppliedFilter(getOnboardingData(store.getState()), pageName);
  const runtime = filter.filteredByRuntime;
  const filters: [viewName: string, isFiltered: boolean][] = [
    ['streamingservices', !!filter.filterByStreamingServices?.length],
    ['languages', !!filter.filterByLanguages?.length],
    ['genres', !!filter.filterByGenres?.length],
    ['Free/Paid', !!filter.filterByPrices?.length],
    ['runtime', !!runtime && 'title' in runtime],
    ['quality', !!filter.filteredByQualitys?.length],
    ['contentRatings', !!filter.filteredByCertifications?.length],
  ];
  for (const [viewName, isFiltered] of filters)
    if (isFiltered) void analyticsTracker.screenView(`/${viewName}/${pageName}`, '/recommendedforyou');

  const namesPerType = [
    commaSeparatedValues(filter.filterByStreamingServices, 'provider'),
    commaSeparatedValues(filter.filterByLanguages, 'language'),
    commaSeparatedValues(filter.filterByGenres, 'name'),
    commaSeparatedValues(filter.filterByReleaseYears, 'title'),
    commaSeparatedValues(filter.filterByPrices, 'title'),
  ];
  analyticsTracker.track('refine_apply', {
    eventAction: namesPerType.join('|'),
    eventValue: namesPerType.filter(Boolean).length,
    eventLabel: pageName,
  });
}
