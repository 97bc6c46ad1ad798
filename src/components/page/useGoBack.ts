import { useCallback } from 'react';
import { useNavigation, useRoute, type RouteProp } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { RouteName } from '@/constants/routeNames';
import { useAppNavigation } from '@/utils/appNavigation';

/** Leaving these pages abandons the sign-up for a subscription. */
const SIGN_UP_EXITS: { page: RouteName; source?: string; event: string }[] = [
  { page: 'PersonalDetails', event: 'user_exit_provide_personal_info_page' },
  { page: 'CreateAccount', source: 'PersonalDetails', event: 'user_exit_provide_otp_page' },
];

/** From these lists of articles, the back button leads to the tabs, whatever page opened them. */
const PAGES_RETURNING_TO_TABS: readonly string[] = [
  'NewsRoom',
  'TopNews',
  'Interviews',
  'MovieOrShowListicle',
  'CastOrCrewListicle',
] satisfies RouteName[];

/** The parameter that tells many pages which one led to them. */
type SourceParams = { source?: string } | undefined;

/** Returns what a page's back button does, and the phone's back key with it. */
export function useGoBack(): () => void {
  const { navigate, goBack } = useAppNavigation();
  const navigator = useNavigation();
  const { name, params: { source } = {} } = useRoute<RouteProp<Record<string, SourceParams>>>();

  return useCallback(() => {
    const exit = SIGN_UP_EXITS.find(
      (entry) => entry.page === name && (entry.source === undefined || entry.source === source),
    );
    if (exit) analyticsTracker.track(exit.event, { eventAction: 'back' });

    const openPages = navigator.getState()?.routes ?? [];
    // A page opened by the link that started the app has only the splash screen below it.
    const isFirstPage = openPages.length < 2 || openPages.at(-2)?.name === 'SplashScreen';
    if (isFirstPage || PAGES_RETURNING_TO_TABS.includes(name)) navigate('MainStack');
    else goBack();
  }, [name, source, navigator, navigate, goBack]);
}
