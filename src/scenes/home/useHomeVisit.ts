import { useCallback, useEffect } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { signedInUserId } from '@/account/currentUser';
import { ownAnswer } from '@/account/ownAnswer';
import { corvidApi } from '@/api/corvidApi';
import { useHasBeenFocused } from '@/components/page/useHasBeenFocused';
import { useTabVisit } from '@/components/page/useTabVisit';
import { actionDispatch } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { deviceInfo } from '@/platform/deviceInfo';
import * as smartlook from '@/platform/measuring/smartlook';
import { otherwise } from '@/utils/caught';

const TAB_VISIT = { eventAction: 'home', screenName: '/home/navigation', screenClass: '/home' };

/** What a visit of Home tells others: that the tab was opened, and whether the server knows the person's taste. */
export function useHomeVisit(): void {
  useTabVisit(TAB_VISIT);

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

/** A guest whose answer fails counts as onboarded, a signed-in person does not. */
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
  // No record says nothing either way.
  return answer.data.data?.length ? answer.data.data[0].isOnboarded === true : undefined;
}

async function checkOnboarding(): Promise<void> {
  const answer = await ownAnswer(isOnboarded()).catch(otherwise(undefined));
  if (answer === undefined) return;
  await storeData('ISONBOARDED', answer);
  actionDispatch('ONBOARDED_CHECK', answer);
}
