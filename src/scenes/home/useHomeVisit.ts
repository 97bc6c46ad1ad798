import { useCallback, useEffect } from 'react';
import {
  useFocusEffect,
  useNavigation,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import { signedInUserId } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { actionDispatch } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { deviceInfo } from '@/platform/deviceInfo';
import * as smartlook from '@/platform/smartlook';

/** What a visit of Home tells others: that the tab was opened, and whether the server knows the person's taste. */
export function useHomeVisit(): void {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();

  useEffect(() => {
    if (navigation.canGoBack()) reportTabVisit();
    smartlook.navigation('HomeScreen', 'enter');
    void storeData('isSkip', true);
    actionDispatch('CHANGE_ISSKIP', { data: true });
    return navigation.addListener('tabPress' as never, () => {
      if (!navigation.isFocused()) reportTabVisit();
    });
  }, [navigation]);

  useFocusEffect(useCallback(() => void checkOnboarding(), []));
}

function reportTabVisit(): void {
  const name = 'nav_hamburger_icon_click';
  const params = { eventAction: 'home' };
  analyticsTracker.track(name, params);
  analyticsTracker.trackAppsFlyerEvents(name, params);
  void analyticsTracker.screenView('/home/navigation', '/home');
}

/** A guest whose answer fails counts as onboarded, a signed-in person does not. */
async function isOnboarded(): Promise<boolean | undefined> {
  const userId = signedInUserId();
  if (!userId) {
    const { data: answer } = await corvidApi.getUserOnboardingPreferencesForNonLoggedIn(
      deviceInfo.uniqueId(),
    );
    return answer?.data?.data?.length !== 0;
  }
  const { data: answer } = await corvidApi.getUserOnboardingPreferences(userId);
  if (!answer?.data) return false;
  // No record says nothing either way.
  return answer.data.data?.length ? answer.data.data[0].isOnboarded === true : undefined;
}

async function checkOnboarding(): Promise<void> {
  const answer = await isOnboarded().catch(() => undefined);
  if (answer === undefined) return;
  await storeData('ISONBOARDED', answer);
  actionDispatch('ONBOARDED_CHECK', answer);
}
