import { useEffect, useEffectEvent, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actionDispatch } from '@/context-store/contextStore';
import { HAS_NON_ONBOARDED_USER_STORAGE_KEY, HAS_ONBOARDED_STORAGE_KEY } from '@/context-store/storageKeys';
import { announce } from '@/platform/screenReader';
import { saveOnDevice } from '@/store/saveOnDevice';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';
import type { Swipe } from './CardStack';
import { rateTitle, type Rating } from './rateTitle';
import { useDeckTitles } from './useDeckTitles';

const RATINGS = { left: 'dislike', right: 'like', up: 'skip' } as const satisfies Record<string, Rating>;

type Counts = Record<Rating, number>;

function reportDeckEnd(eventAction: 'proceed' | 'skip', { like, dislike, skip }: Counts): void {
  const eventName = 'onboarding_fav_movies_shows';
  const params = {
    eventAction,
    eventLabel: `like/${like}/dislike/${dislike}/skip/${skip}`,
    eventValue: like,
  };
  analyticsTracker.track(eventName, params);
  analyticsTracker.trackMoEngageEvents(eventName, params);
}

/** The deck is part of onboarding, but also a page in the settings. */
export function useSwipeDeck() {
  const pageName = useRoute().name;
  const isInSettings = pageName === 'MyOnBoarding';
  const { routeName = '', sectionWidget = '' } = usePageParams<'OnBoardingScreen'>();
  const navigation = useAppNavigation();
  const { preloadIfNearEnd, isLastTitle, ...deck } = useDeckTitles(isInSettings);
  const [counts, setCounts] = useState<Counts>({ like: 0, dislike: 0, skip: 0 });

  const reportVisit = useEffectEvent(() =>
    analyticsTracker.screenView(
      `/preferencesmoviesnshows/cardview//${isInSettings ? 'voluntary' : 'onboarding'}`,
      `/preferencesmoviesnshows///${routeName}/${sectionWidget}`,
    ),
  );
  useEffect(() => void reportVisit(), []);

  function finish(): void {
    // The user may tap again while the next page opens.
    if (!navigation.isFocused()) return;
    void saveOnDevice([
      ['isSkip', 'false'],
      ['isOnboarded', 'true'],
    ]);
    actionDispatch('CHANGE_ISSKIP', { data: false });
    actionDispatch('ONBOARDED_CHECK', true);
    reportDeckEnd('proceed', counts);
    if (isInSettings) navigation.goBack();
    else openRecommendations({ isSkipOnboarding: 'false' });
  }

  const runUnlessBusy = useRunUnlessBusy();
  async function skipAll(): Promise<void> {
    // Remember that the user has seen onboarding, but hasn't completed it. Wait until both flags are saved, as the app
    // may close before the next page updates them.
    await saveOnDevice([
      [HAS_NON_ONBOARDED_USER_STORAGE_KEY, 'true'],
      [HAS_ONBOARDED_STORAGE_KEY, 'true'],
    ]);
    reportDeckEnd('skip', counts);
    // Tell the next page that the deck was skipped. Don't wait, because storage processes requests in order.
    void saveOnDevice([
      ['isOnboarded', 'false'],
      ['isSkip', 'true'],
    ]);
    actionDispatch('ONBOARDED_CHECK', false);
    actionDispatch('CHANGE_ISSKIP', { data: true });
    navigation.whenVisible(() => openRecommendations({ isSkipOnboarding: 'true' }));
  }

  const openRecommendations = ({ isSkipOnboarding }: { isSkipOnboarding: 'true' | 'false' }) =>
    navigation.navigate('RecommendationsLoadingScreen', { userPreferences: false, isSkipOnboarding });

  function handleSwipe({ index, direction, isDragged }: Swipe): void {
    const rating = RATINGS[direction];
    setCounts((previous) => ({ ...previous, [rating]: previous[rating] + 1 }));
    const gesture = `onboarding/${isDragged ? `${direction}swipe` : 'icon'}`;
    rateTitle(deck.titles[index], rating, { pageName, gesture });
    const wasLastTitle = isLastTitle(index);
    preloadIfNearEnd(index);
    if (wasLastTitle) return finish();
    // The screen reader's focus stays on the button, so announce the next card.
    const nextName = deck.titles[index + 1]?.name;
    if (!isDragged && nextName) announce(nextName);
  }

  return {
    ...deck,
    isInSettings,
    likeCount: counts.like,
    topIndex: counts.like + counts.dislike + counts.skip,
    handleSwipe,
    finish,
    skipAll: () => void runUnlessBusy(skipAll),
    goBack: navigation.goBack,
  };
}
