import { useSelector } from 'react-redux';
import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { corvidApi } from '@/api/corvidApi';
import { useContextStore } from '@/context-store/StoreProvider';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { usePageParams } from '@/utils/appNavigation';
import { SeeAllGridPage } from './SeeAllGridPage';
import { toEntryPage } from './toEntryPage';
import { useGridList } from './useGridList';

/** Recommendations in the user's languages. Empty before onboarding or without a language. No page opens it yet. */
export function PostOnboardingForYouGrid() {
  const { pageTitle, section, pageName, widgetName } = usePageParams<'PostOnboardForYouSeeAll'>();
  const isOnboarded = useContextStore((state) => state.onboardUser.isNonOnboarded === false);
  const lang = useSelector((state: RootState) =>
    getPreferredLanguages(getOnboardingData(state).languages.selectedLanguages),
  );
  const { entries, status, tryAgain } = useGridList({
    fetchEntries: async ({ limit }) => {
      if (!isOnboarded || !lang) return { entries: [] };
      const { data: response } = await corvidApi.fetchPostOnboardingRecommendations({ limit, lang });
      return toEntryPage(response?.data.result);
    },
    limit: 50,
    reloadKey: isOnboarded ? lang : '',
  });
  return (
    <SeeAllGridPage
      title={pageTitle}
      titles={entries}
      status={status}
      tryAgain={tryAgain}
      section={section}
      pageName={pageName}
      widgetName={widgetName}
    />
  );
}
