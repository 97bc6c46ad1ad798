import { logREAnalytics } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SCREENS } from '@/constants/screens';
import { recordQuickFilterUsage, readQuickFilterUsage } from '@/store/quickFilterUsage';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { PILLS, type PillName } from './quickPills';

export function reportPillClick(name: PillName, pageName: string, eventAction: string): void {
  const { path, areTapsCounted } = PILLS[name];
  if (name !== 'My Subscription')
    analyticsTracker.track('quickfilter_pill', { eventAction, eventLabel: name });
  if (pageName !== SCREENS.FOR_YOU) return;
  if (areTapsCounted) void recordQuickFilterUsage(name);
  void analyticsTracker.screenView(`${path}/${pageName}`, '/streamingservices');
}

const PILL_PATH_NAMES: Partial<Record<PillName, string>> = {
  Movies: 'Movies',
  Shows: 'Shows',
  'My Providers': 'Providers',
  Free: 'Free',
};

/** Returns a pill's name in screen views, or "" if it has none. */
export const getPillPathName = (name?: PillName): string => (name && PILL_PATH_NAMES[name]) ?? '';

export function reportActivePill(pageName: string, name?: PillName): void {
  const pathName = getPillPathName(name);
  if (pathName && pageName !== SCREENS.NEW)
    void analyticsTracker.screenView(`/recommendedforyou/${pathName}`, '/recommendedforyou');
}

const EXIT_EVENT = 'user_exit_foryou_page';

/**
 * Despite the event's name, this reports that the user left a service's page with the back key. While the page shows
 * titles, their list reports this instead, with `reportBackKeyExit`.
 */
export async function reportServicePageExit(routeName: string): Promise<void> {
  const { usedFilterCount, lastFilter } = await readQuickFilterUsage();
  const algo = getOnboardingData(store.getState()).languages.onBoardingType ?? '';
  const pageCount = usedFilterCount + 1;
  analyticsTracker.track(EXIT_EVENT, { eventAction: `failure/${algo}`, eventLabel: `/${pageCount}` });
  logREAnalytics(EXIT_EVENT, {
    page_name: routeName,
    exit_status: 'failure',
    event_location: 'foryou_exit',
    num_pages: pageCount,
    section: lastFilter,
    algo,
  });
}
