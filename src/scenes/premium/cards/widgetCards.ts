import type { PlanBadge } from '@/components/title/card/WideTitleCard';
import type { ProviderRecord, RankingRow, ServiceRecord, TitleRecord } from '@/constants/records';
import { isFree } from '@/utils/title/showings';
import { formatContentType } from '@/utils/title/titleFacts';

/** The record that a card shows and passes to its press handler. */
export type CardRecord = TitleRecord & ServiceRecord & ProviderRecord;

/** In sports lists, the row is the record itself. */
export function getRowRecord(row: RankingRow | TitleRecord, isSports: boolean): CardRecord | undefined {
  if (isSports) return row as CardRecord;
  const { movie, provider, show, sport } = row as RankingRow;
  return movie ?? provider ?? show ?? sport;
}

/** Returns undefined if the card should show its placeholder. */
export function cardPicture(title: TitleRecord, isSports: boolean): string | undefined {
  const still = !isSports && title.videos_trailers?.[0]?.thumbnail_url;
  const picture = still || title.backdrops?.[0]?.url || title.posters?.[0];
  return picture || (isSports && title.backdrop_url) || undefined;
}

/** Most titles get no mark, because they have nothing to do with plans. */
export function getPlanBadge(title: TitleRecord, isSignedIn: boolean): PlanBadge | undefined {
  const isIncluded = title.where_to_watch?.[0]?.from_user_subscription;
  if (isIncluded && isSignedIn) return 'in your plan';
  return isIncluded === false && !isFree(title) ? 'needs a plan' : undefined;
}

/** "movie • ZEE5", or "movie • Tamil". */
export function cardFacts(title: TitleRecord, withService: boolean): string {
  const service = title.where_to_watch?.[0]?.provider?.name;
  const second = withService ? service : title.primary_language?.name;
  return [formatContentType(title), second].filter(Boolean).join(' • ');
}
