import { useCallback, useEffect } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { getSignedInUserId } from '@/account/currentUser';
import { unlessUserChanged } from '@/account/userRequests';
import { corvidApi } from '@/api/corvidApi';
import { useHasBeenFocused } from '@/components/page/useHasBeenFocused';
import { useReportTabVisit } from '@/components/page/useReportTabVisit';
import { actionDispatch } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { deviceInfo } from '@/platform/deviceInfo';
import * as smartlook from '@/platform/analytics/smartlook';
import { fallbackTo } from '@/utils/caughtErrors';

const TAB_VISIT = { eventAction: 'home', screenName: '/home/navigation', screenClass: '/home' };

/** Reports visits to Home, and checks on each visit whether the user has completed onboarding. */
export function useHomeVisit(): void {
  useReportTabVisit(TAB_VISIT);

  const hasBeenFocused = useHasBeenFocused();
  useEffect(() => {
    if (hasBeenFocused) smartlook.trackNavigation('HomeScreen', 'enter');
  }, [hasBeenFocused]);

  useEffect(() => {
    // Opening Home counts as skipping onboarding, so a later sign-in doesn't report the end of onboarding.
    void storeData('isSkip', true);
    actionDispatch('CHANGE_ISSKIP', { data: true });
  }, []);

  useFocusEffect(useCallback(() => void updateOnboardedStatus(), []));
}

/** If the request fails, guests are treated as onboarded, but signed-in users aren't. */
async function fetchOnboardedStatus(): Promise<boolean | undefined> {
  const userId = getSignedInUserId();
  if (!userId) {
    const { data: response } = await corvidApi.getUserOnboardingPreferencesForNonLoggedIn(
      deviceInfo.uniqueId(),
    );
    return !response || !!response.data.data?.length;
  }
  const { data: response } = await corvidApi.getUserOnboardingPreferences(userId);
  if (!response?.data) return false;
  // If the server has no record of the user, the saved status stays.
  return response.data.data?.length ? response.data.data[0].isOnboarded === true : undefined;
}

async function updateOnboardedStatus(): Promise<void> {
  const isUserOnboarded = await unlessUserChanged(fetchOnboardedStatus()).catch(fallbackTo(undefined));
  if (isUserOnboarded === undefined) return;
  await storeData('ISONBOARDED', isUserOnboarded);
  actionDispatch('ONBOARDED_CHECK', isUserOnboarded);
}
