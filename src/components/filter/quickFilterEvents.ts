import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SCREENS } from '@/constants/screens';
import { storage } from '@/platform/storage';
import { storeTexts } from '@/store/storeTexts';
import { PILLS, type PillName } from './quickPills';

export function trackPill(name: PillName, pageName: string, eventAction: string): void {
  const { path, isCounted } = PILLS[name];
  if (name !== 'My Subscription')
    analyticsTracker.track('quickfilter_pill', { eventAction, eventLabel: name });
  if (pageName !== SCREENS.FOR_YOU) return;
  if (isCounted) void countPill(name);
  void analyticsTracker.screenView(`${path}/${pageName}`, '/streamingservices');
}

async function countPill(name: PillName): Promise<void> {
  const count = await storage.get('selectedpage').catch(() => null);
  await storeTexts([
    ['selectedpage', String((parseInt(count ?? '', 10) || 0) + 1)],
    ['pageValue', name],
  ]);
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
