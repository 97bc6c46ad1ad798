import { logREAnalytics } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SCREENS } from '@/constants/screens';
import { countQuickFilter, forYouPlace } from '@/store/forYouPlace';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { PILLS, type PillName } from './quickPills';

export function trackPill(name: PillName, pageName: string, eventAction: string): void {
  const { path, isCounted } = PILLS[name];
  if (name !== 'My Subscription')
    analyticsTracker.track('quickfilter_pill', { eventAction, eventLabel: name });
  if (pageName !== SCREENS.FOR_YOU) return;
  if (isCounted) void countQuickFilter(name);
  void analyticsTracker.screenView(`${path}/${pageName}`, '/streamingservices');
}

const WORDS: Partial<Record<PillName, string>> = {
  Movies: 'Movies',
  Shows: 'Shows',
  'My Providers': 'Providers',
  Free: 'Free',
};

/** Returns what screen views call a pill. */
export const pillWord = (name?: PillName): string => (name && WORDS[name]) ?? '';

export function trackPillInForce(pageName: string, name?: PillName): void {
  const word = pillWord(name);
  if (word && pageName !== SCREENS.NEW)
    void analyticsTracker.screenView(`/recommendedforyou/${word}`, '/recommendedforyou');
}

const EXIT = 'user_exit_foryou_page';

/** Reports that the user left the page with the back key. */
export async function reportExit(routeName: string): Promise<void> {
  const { selectedPage, pageValue } = await forYouPlace();
  const algo = getOnboardingData(store.getState()).languages.onBoardingType ?? '';
  const pages = selectedPage + 1;
  analyticsTracker.track(EXIT, { eventAction: `failure/${algo}`, eventLabel: `/${pages}` });
  logREAnalytics(EXIT, {
    page_name: routeName,
    exit_status: 'failure',
    event_location: 'foryou_exit',
    num_pages: pages,
    section: pageValue,
    algo,
  });
}
