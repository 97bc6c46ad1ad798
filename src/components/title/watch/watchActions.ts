import type { PlanCoverage } from '@/account/plans/planCoverage';
import type { TitleRecord } from '@/constants/records';
import type { ImageName } from '@/theme/images';
import { isFreeToWatch } from '@/utils/title/watchOptions';

export type WatchAction = 'openService' | 'chooseService' | 'play' | 'watchFree' | 'upgrade' | 'subscribe';

export function getWatchAction(
  title: TitleRecord,
  { watchOption, isInUserPlan, needsUpgrade }: PlanCoverage,
): WatchAction {
  if (!watchOption) return title.where_to_watch?.length === 1 ? 'openService' : 'chooseService';
  if (isInUserPlan) return 'play';
  if (isFreeToWatch(title)) return 'watchFree';
  return needsUpgrade ? 'upgrade' : 'subscribe';
}

const LABELS: Record<WatchAction, (serviceName: string) => string> = {
  openService: (serviceName) => `Watch on ${serviceName.toUpperCase()}`,
  chooseService: () => 'Watch Options',
  play: () => 'Watch Now',
  watchFree: () => 'Watch free',
  upgrade: () => 'Upgrade to watch',
  subscribe: () => 'Subscribe to watch',
};

export const getWatchLabel = (action: WatchAction, title: TitleRecord) =>
  LABELS[action](title.where_to_watch?.[0]?.provider?.name ?? '');

export const WATCH_ICONS: Record<WatchAction, ImageName | undefined> = {
  openService: undefined,
  chooseService: 'hamburger',
  play: 'play_black_icon',
  watchFree: 'play_black_icon',
  upgrade: 'subscriptionBottonIconSelected',
  subscribe: 'subscriptionBottonIconSelected',
};
