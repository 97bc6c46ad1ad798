import { memo } from 'react';
import { View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { AdSlot } from '@/components/ad/AdSlot';
import { getAdUnitPath } from '@/components/ad/adUnitPath';
import { SlidingRow } from '@/components/ui/scroll/SlidingRow';
import { RATE_TO_CURATE_ID } from './feedAdsAndPromos';
import { isAd, isHeading, isPromo, type FeedEntry } from './feedEntries';
import { feedListStyles as styles } from './feedListStyles';
import type { Feed } from './feedCard';
import { FeedTitleCard } from './FeedTitleCard';
import { LikeFeedbackPrompt } from './LikeFeedbackPrompt';
import { RateToCurateCard } from './RateToCurateCard';
import type { PopupPosition } from './ReasonPopup';
import type { TitleReaction } from './useFirstReactionPrompt';
import { isExcludedFromList } from './isExcludedFromList';

type FeedRowProps = {
  entry: FeedEntry;
  index: number;
  feed: Feed;
  /** Where the popup that explains the recommendation appears. Undefined while it's closed. */
  popupPosition?: PopupPosition;
  /** The user's first like or dislike, while a prompt about it replaces this card. */
  promptedReaction?: TitleReaction;
  onClosePrompt: () => void;
  onClosePromo: () => void;
};

export function FeedRow({ entry, onClosePromo, ...row }: FeedRowProps) {
  if (isHeading(entry)) return entry.heading;
  if (isAd(entry)) {
    return (
      <View style={styles.ad}>
        <AdSlot key={entry.id} adUnitID={getAdUnitPath(entry)} page="for_you" />
      </View>
    );
  }
  if (isPromo(entry)) {
    if (entry.hidden || entry.id !== RATE_TO_CURATE_ID) return null;
    const close = () => {
      entry.hidden = true;
      onClosePromo();
    };
    return <RateToCurateCard closeRateToCurate={close} />;
  }
  return (
    <ErrorBoundary resetKey={entry}>
      <TitleFeedRow title={entry} {...row} />
    </ErrorBoundary>
  );
}

type TitleFeedRowProps = Omit<FeedRowProps, 'entry' | 'onClosePromo'> & { title: TitleRecord };

const TitleFeedRow = memo(function TitleFeedRow({
  title,
  index,
  feed,
  popupPosition,
  promptedReaction,
  onClosePrompt,
}: TitleFeedRowProps) {
  if (isExcludedFromList(useTitleFlags(title), feed.pageName)) return null;
  if (promptedReaction) {
    return (
      <LikeFeedbackPrompt
        showDisLikePopUp={promptedReaction.isDislike}
        movieTitle={promptedReaction.title.name}
        onClose={onClosePrompt}
      />
    );
  }
  const card = <FeedTitleCard title={title} index={index} feed={feed} popupPosition={popupPosition} />;
  // The watchlist is the only feed that removes entries. The rows below then slide up.
  return feed.pageName === SCREENS.WATCHLIST ? (
    <SlidingRow entryKey={title.strimzo_id}>{card}</SlidingRow>
  ) : (
    card
  );
});
