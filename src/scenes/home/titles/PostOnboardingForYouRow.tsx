import { analyticsTracker } from '@/analytics/analyticsTracker';
import { setLanguageOnboardingType } from '@/store/actions/preferences';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import type { HomeWidgetProps } from '../homeWidgetProps';
import { TitleRow } from './TitleRow';
import { useForYouTitles } from './useForYouTitles';

/** Up to ten recommendations in the user's languages. Only shown after onboarding. */
export function PostOnboardingForYouRow({ title, section }: HomeWidgetProps) {
  const navigation = useAppNavigation();
  const { isShown, titles, isLoading } = useForYouTitles({
    getBody: () => ({ limit: 10 }),
    // `type` says what the recommendations are based on. Analytics events include it.
    onResponse: ({ type }) => store.dispatch(setLanguageOnboardingType(type)),
  });
  if (!isShown) return null;
  const openForYou = () => {
    void analyticsTracker.screenView(`/seeall/${title}//`, `/seeall/Home/${title}`);
    navigation.navigate('ForYou');
  };
  return (
    <TitleRow
      heading={title}
      {...{ section, titles, isLoading }}
      widgetName={title}
      seeAll
      onSeeAll={openForYou}
    />
  );
}
