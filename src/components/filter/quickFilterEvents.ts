import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SCREENS } from '@/constants/screens';
import { countQuickFilter } from '@/store/forYouPlace';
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

/** What screen views call the pill that narrows a feed. */
export const pillWord = (name?: PillName): string => (name && WORDS[name]) ?? '';

export function trackPillInForce(pageName: string, name?: PillName): void {
  const word = pillWord(name);
  if (word && pageName !== SCREENS.NEW)
    void analyticsTracker.screenView(`/recommendedforyou/${word}`, '/recommendedforyou');
}
