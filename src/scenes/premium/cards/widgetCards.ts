import type { PlanBadge } from '@/components/title/card/WideTitleCard';
import type { ProviderRecord, RankingEntry, CatalogueServiceRecord, TitleRecord } from '@/constants/records';
import { isFreeToWatch } from '@/utils/title/watchOptions';
import { formatContentType } from '@/utils/title/titleFacts';

/** The record that a card shows and passes to its press handler. */
export type CardRecord = TitleRecord & CatalogueServiceRecord & ProviderRecord;

export function getEntryRecord(entry: RankingEntry | TitleRecord): CardRecord | undefined {
  const { movie, provider, show, sport } = entry as RankingEntry;
  return movie ?? provider ?? show ?? sport;
}

/** Prefers wide images to the poster. For sports, ignores trailers, and uses `backdrop_url` as the last resort. */
export function getCardImage(title: TitleRecord, { isSports }: { isSports: boolean }): string | undefined {
  const thumbnail = !isSports && title.videos_trailers?.[0]?.thumbnail_url;
  const image = thumbnail || title.backdrops?.[0]?.url || title.posters?.[0];
  return image || (isSports && title.backdrop_url) || undefined;
}

/** Tells signed-in users what is in their plan, and everyone what needs a plan. Other titles have no badge. */
export function getPlanBadge(title: TitleRecord, isSignedIn: boolean): PlanBadge | undefined {
  const isIncluded = title.where_to_watch?.[0]?.from_user_subscription;
  if (isIncluded && isSignedIn) return 'in your plan';
  return isIncluded === false && !isFreeToWatch(title) ? 'needs a plan' : undefined;
}

/** Returns a caption such as "movie • ZEE5" or "movie • Tamil". */
export function getCardCaption(title: TitleRecord, { withService }: { withService: boolean }): string {
  const service = title.where_to_watch?.[0]?.provider?.name;
  const detail = withService ? service : title.primary_language?.name;
  return [formatContentType(title), detail].filter(Boolean).join(' • ');
}
