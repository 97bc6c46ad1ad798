import { useEffect, useEffectEvent, useState } from 'react';
import { hasActivePlan } from '@/account/plans/useActivePlan';
import { refreshOptions } from '@/account/preferences/optionLists';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { useBackKey } from '@/components/page/useBackKey';
import { leaveApp } from '@/platform/backKey';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { saveOnboarding, readStoredText, reportCompletion } from './saveOnboarding';
import { checkOnboarding, prepareHome } from './prepareHome';

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

const VIEW = '/loadingrecommendations///';

/** Where the onboarding ends, keyed by `isSkipOnboarding`. Without that, it ends on Premium, the first tab. */
const DESTINATIONS = {
  true: { screen: 'HomeScreen' },
  false: { screen: 'ForYou' },
} as const;

/** Saves the user's choices while the ring fills, and then opens the tabs. */
export function useRecommendationsProgress() {
  const { userPreferences = false, isSkipOnboarding } = usePageParams<'RecommendationsLoadingScreen'>();
  const { resetTo, whenInFront } = useAppNavigation();
  const [progress, setProgress] = useState(0);
  const [hasFinishedDeck, setHasFinishedDeck] = useState(false);

  // The choices are always saved, even if a link takes the user away before the ring is full.
  const run = useEffectEvent(async () => {
    const isSkipped = isSkipOnboarding === 'true';
    const marks = Promise.all([readStoredText('isOnboarded'), readStoredText('isSkip')]);
    void marks.then(([, isSkip]) => setHasFinishedDeck(!!isSkip && isSkip !== 'true'));
    if (userPreferences) {
      const lists = ['languages', 'ottProviders', 'onboardGenres', 'onboardCasts', 'onboardCrews'] as const;
      lists.forEach((list) => void refreshOptions(list));
    }
    void analyticsTracker.screenView(VIEW);
    if (isSkipped) {
      void prepareHome();
      void checkOnboarding();
    }

    for (let step = 5; step <= 100; step += 5) {
      await pause(100);
      setProgress(step);
    }
    void reportCompletion();
    const [isOnboarded] = await marks;
    await saveOnboarding(userPreferences, isOnboarded !== null);
    if (isSkipped) await pause(1900);
    whenInFront(() => {
      // Subscribers who have signed in start on Premium.
      const isSubscriber = userPreferences && hasActivePlan(store.getState());
      resetTo('MainStack', isSkipOnboarding && !isSubscriber ? DESTINATIONS[isSkipOnboarding] : undefined);
    });
  });
  useEffect(() => void run(), []);
  useBackKey(leaveApp);
  return { progress, hasFinishedDeck };
}
