import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type { FeedActions, useCardActions } from './useFeedActions';

/** What the cards of one list have in common. */
export type FeedCardSetting = {
  pageName: string;
  timeSectionOf?: (title: TitleRecord) => string | undefined;
  actions: FeedActions;
  showWatchOptions(offers: WhereToWatchEntry[]): void;
};

export type FeedCardProps = {
  title: TitleRecord;
  index: number;
  setting: FeedCardSetting;
  /** The actions for this very card. */
  onPress: ReturnType<typeof useCardActions>;
};
