import { memo } from 'react';
import { View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { AdSlot } from '@/components/ad/AdSlot';
import { adUnitPath } from '@/components/ad/adUnitPath';
import { SlidingRow } from '@/components/ui/scroll/SlidingRow';
import { isAd, isHeading, isPromo, type FeedEntry } from './feedEntries';
import { feedListStyles as styles } from './feedListStyles';
import type { FeedCardSettings } from './feedCard';
import { FeedTitleCard } from './FeedTitleCard';
import { LikeFeedbackPrompt } from './LikeFeedbackPrompt';
import { RateToCurateCard } from './RateToCurateCard';
import type { ReasonPlace } from './ReasonPopup';
import type { FirstReaction } from './useFirstReaction';
import { isLeftOut } from './useHasNoTitleLeft';

type FeedRowProps = {
  entry: FeedEntry;
  index: number;
  settings: FeedCardSettings;
  /** Where to show why the title is recommended, if at all. */
  reasonPlace?: ReasonPlace;
  /** Replaces the card whose title was liked or disliked. */
  prompt?: FirstReaction;
  onClosePrompt: () => void;
  onClosePromo: () => void;
};

export function FeedRow({ entry, onClosePromo, ...row }: FeedRowProps) {
  if (isHeading(entry)) return entry.heading;
  if (isAd(entry)) {
    return (
      <View style={styles.ad}>
        <AdSlot key={entry.id} adUnitID={adUnitPath(entry)} page="for_you" />
      </View>
    );
  }
  if (isPromo(entry)) {
    if (entry.hidden || entry.id !== 1) return null;
    const close = () => {
      entry.hidden = true;
      onClosePromo();
    };
    return <RateToCurateCard closeRateToCurate={close} />;
  }
  return (
    <ErrorBoundary resetKey={entry}>
      <TitleRow title={entry} {...row} />
    </ErrorBoundary>
  );
}

type TitleRowProps = Omit<FeedRowProps, 'entry' | 'onClosePromo'> & { title: TitleRecord };

const TitleRow = memo(function TitleRow({
  title,
  index,
  settings,
  reasonPlace,
  prompt,
  onClosePrompt,
}: TitleRowProps) {
  if (isLeftOut(useTitleFlags(title), settings.pageName)) return null;
  if (prompt) {
    return (
      <LikeFeedbackPrompt
        showDisLikePopUp={prompt.isDislike}
        movieTitle={prompt.title.name}
        onClose={onClosePrompt}
      />
    );
  }
  const card = <FeedTitleCard title={title} index={index} settings={settings} reasonPlace={reasonPlace} />;
  // Other lists never close up, because hidden titles keep their entry.
  return settings.pageName === SCREENS.WATCHLIST ? (
    <SlidingRow entryKey={title.strimzo_id}>{card}</SlidingRow>
  ) : (
    card
  );
});
