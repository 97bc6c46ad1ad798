import { useCallback } from 'react';
import { useNavigation, useRoute, type RouteProp } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { RouteName } from '@/constants/routeNames';
import { useAppNavigation } from '@/utils/appNavigation';

/** Going back from these pages is reported as abandoning the sign-up for a subscription. */
const SIGN_UP_EXITS: { page: RouteName; source?: string; event: string }[] = [
  { page: 'PersonalDetails', event: 'user_exit_provide_personal_info_page' },
  { page: 'CreateAccount', source: 'PersonalDetails', event: 'user_exit_provide_otp_page' },
];

/** On these article lists, the back button returns to the tabs, no matter which page opened the list. */
const PAGES_RETURNING_TO_TABS: readonly string[] = [
  'NewsRoom',
  'TopNews',
  'Interviews',
  'MovieOrShowListicle',
  'CastOrCrewListicle',
] satisfies RouteName[];

/** Many pages get this parameter, which names the page that opened them. */
type SourceParams = { source?: string } | undefined;

/** Returns the handler for a page's back button, and for the phone's back key. */
export function useGoBack(): () => void {
  const { navigate, goBack } = useAppNavigation();
  const navigator = useNavigation();
  const { name: routeName, params: { source } = {} } = useRoute<RouteProp<Record<string, SourceParams>>>();

  return useCallback(() => {
    const exit = SIGN_UP_EXITS.find(
      (entry) => entry.page === routeName && (entry.source === undefined || entry.source === source),
    );
    if (exit) analyticsTracker.track(exit.event, { eventAction: 'back' });

    const stackRoutes = navigator.getState()?.routes ?? [];
    // If a link started the app, only the splash screen is underneath the page that it opened.
    const isFirstPage = stackRoutes.length < 2 || stackRoutes.at(-2)?.name === 'SplashScreen';
    if (isFirstPage || PAGES_RETURNING_TO_TABS.includes(routeName)) navigate('MainStack');
    else goBack();
  }, [routeName, source, navigator, navigate, goBack]);
}
