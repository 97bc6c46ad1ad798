import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type { FeedActions, useCardActions } from './useFeedActions';

/** What cards need to know about the feed around them. */
export type Feed = {
  pageName: string;
  getCalendarWeek?: (title: TitleRecord) => string | undefined;
  actions: FeedActions;
  showWatchOptions(watchOptions: WhereToWatchEntry[]): void;
};

export type FeedCardProps = {
  title: TitleRecord;
  index: number;
  feed: Feed;
  /** The feed's `actions`, bound to this card's title. */
  cardActions: ReturnType<typeof useCardActions>;
};
