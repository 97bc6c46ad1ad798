import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type { FeedActions, useCardActions } from './useFeedActions';

/** Shared by all cards of a list. */
export type FeedCardSettings = {
  pageName: string;
  getTimeSection?: (title: TitleRecord) => string | undefined;
  actions: FeedActions;
  showWatchOptions(watchOptions: WhereToWatchEntry[]): void;
};

export type FeedCardProps = {
  title: TitleRecord;
  index: number;
  settings: FeedCardSettings;
  /** What the card and each of its buttons do when tapped. */
  cardActions: ReturnType<typeof useCardActions>;
};
