import { useEffect, useEffectEvent, useState } from 'react';
import { hasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { refreshOptions } from '@/account/preferences/optionLists';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { useBackKey } from '@/components/page/useBackKey';
import { leaveApp } from '@/platform/backKey';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { saveOnboarding, readSavedText, reportOnboardingCompletion } from './saveOnboarding';
import { preloadHomeList } from './preloadHomeList';
import { refreshOnboardedStatus } from './refreshOnboardedStatus';

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

const SCREEN_NAME = '/loadingrecommendations///';

/** The tab to open, by `isSkipOnboarding`. Without that parameter, Premium opens, because it's the initial tab. */
const DESTINATIONS = {
  true: { screen: 'HomeScreen' },
  false: { screen: 'ForYou' },
} as const;

/** Fills the progress ring, saves the user's choices, and then opens the tabs. */
export function useOnboardingCompletion() {
  const { userPreferences: hasJustSignedIn = false, isSkipOnboarding } =
    usePageParams<'RecommendationsLoadingScreen'>();
  const { resetTo, whenVisible } = useAppNavigation();
  const [progress, setProgress] = useState(0);
  /**
   * Whether to tell the user that their recommendations are on the way. False if the saved `isSkip` flag is missing or
   * "true", for example because they have skipped the deck.
   */
  const [shouldShowMessage, setShouldShowMessage] = useState(false);

  // Don't cancel this if a link opens another page, because the user's choices must still be saved.
  const completeOnboarding = useEffectEvent(async () => {
    const isOnboardingSkipped = isSkipOnboarding === 'true';
    const pendingFlags = Promise.all([readSavedText('isOnboarded'), readSavedText('isSkip')]);
    void pendingFlags.then(([, skipFlag]) => setShouldShowMessage(!!skipFlag && skipFlag !== 'true'));
    if (hasJustSignedIn) {
      const lists = ['languages', 'ottProviders', 'onboardGenres', 'onboardCasts', 'onboardCrews'] as const;
      lists.forEach((list) => void refreshOptions(list));
    }
    void analyticsTracker.screenView(SCREEN_NAME);
    if (isOnboardingSkipped) {
      void preloadHomeList();
      void refreshOnboardedStatus();
    }

    for (let percent = 5; percent <= 100; percent += 5) {
      await wait(100);
      setProgress(percent);
    }
    void reportOnboardingCompletion();
    const [onboardedFlag] = await pendingFlags;
    await saveOnboarding({
      areChoicesFromServer: hasJustSignedIn,
      hadOnboardedEntry: onboardedFlag !== null,
    });
    if (isOnboardingSkipped) await wait(1900);
    whenVisible(() => {
      // Subscribers who have just signed in start on Premium.
      const isSubscriber = hasJustSignedIn && hasActiveOrLoadingPlan(store.getState());
      resetTo('MainStack', isSkipOnboarding && !isSubscriber ? DESTINATIONS[isSkipOnboarding] : undefined);
    });
  });
  useEffect(() => void completeOnboarding(), []);
  useBackKey(leaveApp);
  return { progress, shouldShowMessage };
}
