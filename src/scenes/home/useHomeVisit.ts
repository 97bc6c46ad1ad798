import { useCallback, useEffect } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { signedInUserId } from '@/account/currentUser';
import { unlessUserChanged } from '@/account/userRequests';
import { corvidApi } from '@/api/corvidApi';
import { useHasBeenFocused } from '@/components/page/useHasBeenFocused';
import { useReportTabVisit } from '@/components/page/useReportTabVisit';
import { actionDispatch } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { deviceInfo } from '@/platform/deviceInfo';
import * as smartlook from '@/platform/measuring/smartlook';
import { fallbackTo } from '@/utils/caughtErrors';

const TAB_VISIT = { eventAction: 'home', screenName: '/home/navigation', screenClass: '/home' };

/** Reports visits to Home, and checks each time whether the user is onboarded. */
export function useHomeVisit(): void {
  useReportTabVisit(TAB_VISIT);

  const isSeen = useHasBeenFocused();
  useEffect(() => {
    if (isSeen) smartlook.navigation('HomeScreen', 'enter');
  }, [isSeen]);

  useEffect(() => {
    void storeData('isSkip', true);
    actionDispatch('CHANGE_ISSKIP', { data: true });
  }, []);

  useFocusEffect(useCallback(() => void checkOnboarding(), []));
}

/** If the request fails, guests count as onboarded, but signed-in users don't. */
async function isOnboarded(): Promise<boolean | undefined> {
  const userId = signedInUserId();
  if (!userId) {
    const { data: answer } = await corvidApi.getUserOnboardingPreferencesForNonLoggedIn(
      deviceInfo.uniqueId(),
    );
    return !answer || !!answer.data.data?.length;
  }
  const { data: answer } = await corvidApi.getUserOnboardingPreferences(userId);
  if (!answer?.data) return false;
  // Without a record, it isn't known.
  return answer.data.data?.length ? answer.data.data[0].isOnboarded === true : undefined;
}

async function checkOnboarding(): Promise<void> {
  const answer = await unlessUserChanged(isOnboarded()).catch(fallbackTo(undefined));
  if (answer === undefined) return;
  await storeData('ISONBOARDED', answer);
  actionDispatch('ONBOARDED_CHECK', answer);
}
