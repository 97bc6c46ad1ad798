import type { WaysToWatch } from '@/account/plans/watching';
import type { TitleRecord } from '@/constants/records';
import type { ImageName } from '@/theme/images';
import { isFree } from '@/utils/title/showings';

/** How the user can watch a title. */
export type WayToWatch = 'atTheService' | 'chooseService' | 'play' | 'free' | 'upgrade' | 'subscribe';

export function wayToWatch(title: TitleRecord, { showing, isInPlan, isUpgrade }: WaysToWatch): WayToWatch {
  if (!showing) return title.where_to_watch?.length === 1 ? 'atTheService' : 'chooseService';
  if (isInPlan) return 'play';
  if (isFree(title)) return 'free';
  return isUpgrade ? 'upgrade' : 'subscribe';
}

const LABELS: Record<WayToWatch, (serviceName: string) => string> = {
  atTheService: (serviceName) => `Watch on ${serviceName.toUpperCase()}`,
  chooseService: () => 'Watch Options',
  play: () => 'Watch Now',
  free: () => 'Watch free',
  upgrade: () => 'Upgrade to watch',
  subscribe: () => 'Subscribe to watch',
};

export const watchLabel = (way: WayToWatch, title: TitleRecord) =>
  LABELS[way](title.where_to_watch?.[0]?.provider?.name ?? '');

export const WATCH_ICONS: Record<WayToWatch, ImageName | undefined> = {
  atTheService: undefined,
  chooseService: 'hamburger',
  play: 'play_black_icon',
  free: 'play_black_icon',
  upgrade: 'subscriptionBottonIconSelected',
  subscribe: 'subscriptionBottonIconSelected',
};
