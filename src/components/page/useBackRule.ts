import { useCallback } from 'react';
import { useNavigation, useRoute, type RouteProp } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { RouteName } from '@/constants/routeNames';
import { useAppNavigation } from '@/utils/appNavigation';

/** Leaving these pages means leaving the sign-up for a subscription. */
const SIGN_UP_EXITS: { page: RouteName; source?: string; event: string }[] = [
  { page: 'PersonalDetails', event: 'user_exit_provide_personal_info_page' },
  { page: 'CreateAccount', source: 'PersonalDetails', event: 'user_exit_provide_otp_page' },
];

/** The lists of the news room are left for the tabs, whatever was open below them. */
const LEFT_FOR_THE_TABS: readonly string[] = [
  'NewsRoom',
  'TopNews',
  'Interviews',
  'MovieOrShowListicle',
  'CastOrCrewListicle',
] satisfies RouteName[];

/** What many pages are told about the way that led to them. */
type Arrival = { source?: string } | undefined;

/** What the back button of a page does, and the phone's back key with it. */
export function useBackRule(): () => void {
  const { navigate, goBack } = useAppNavigation();
  const navigator = useNavigation();
  const { name, params: { source } = {} } = useRoute<RouteProp<Record<string, Arrival>>>();

  return useCallback(() => {
    const exit = SIGN_UP_EXITS.find(
      (way) => way.page === name && (way.source === undefined || way.source === source),
    );
    if (exit) analyticsTracker.track(exit.event, { eventAction: 'back' });

    const openPages = navigator.getState()?.routes ?? [];
    // Below the page of the link that has started the app, there is nothing but the start.
    const isFirstPage = openPages.length < 2 || openPages.at(-2)?.name === 'SplashScreen';
    if (isFirstPage || LEFT_FOR_THE_TABS.includes(name)) navigate('MainStack');
    else goBack();
  }, [name, source, navigator, navigate, goBack]);
}
