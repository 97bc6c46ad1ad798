import * as smartlook from '@/platform/analytics/smartlook';
import { getOnboardingData } from '@/store/selectors';
import { getTasteParams } from '@/store/shared/requestParams';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import type { HomeWidgetProps } from '../homeWidgetProps';
import { TitleRow } from './TitleRow';
import { useForYouTitles } from './useForYouTitles';

/** Up to six titles based on all of the user's preferences. */
export function ForYouRow({ title, section }: HomeWidgetProps) {
  const navigation = useAppNavigation();
  const { isShown, titles, isLoading } = useForYouTitles({ getBody: getRequestBody });
  if (!isShown) return null;
  const openForYou = () => {
    smartlook.trackNavigation('HomeScreen', 'exit');
    navigation.navigate('ForYou');
  };
  return <TitleRow heading={title} {...{ section, titles, isLoading }} seeAll onSeeAll={openForYou} />;
}

function getRequestBody(isFirstRequest: boolean) {
  const preferences = getOnboardingData(store.getState());
  return {
    limit: 6,
    ...getTasteParams(preferences),
    is_onboarding: isFirstRequest,
    sort: preferences.refine.forYou.sortType,
    isRefine: false,
  };
}
