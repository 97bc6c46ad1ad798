import { memo, useContext } from 'react';
import { View, type ImageSourcePropType } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { Image } from '@/platform/Image';
import { prepareCardRemoval } from '@/platform/cardRemoval';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { getProviders } from '@/utils/title/watchOptions';
import { useStableCallback } from '@/utils/useStableCallback';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { TitleOptionsButton } from '@/components/title/options/TitleOptionsButton';
import { TrailerButton } from '@/components/title/trailer/TrailerButton';
import { WatchNowButton } from '@/components/title/watch/WatchNowButton';
import { BUTTON_GAP, feedListStyles as styles } from './feedListStyles';
import { FeedPageNumberContext } from './FeedPageNumberContext';
import type { Feed, FeedCardProps } from './feedCard';

type FeedCardButtonsProps = Pick<FeedCardProps, 'title'> & {
  index?: number;
  feed: Pick<Feed, 'pageName' | 'showWatchOptions'>;
  cardActions: Pick<FeedCardProps['cardActions'], 'like' | 'dislike' | 'watchTrailer'>;
  /** Hides the title. Replaces the default action of `TitleOptionsButton`. */
  onHide?: (title: TitleRecord) => unknown;
};

export function FeedCardButtons({ title, index, feed, cardActions, onHide }: FeedCardButtonsProps) {
  const { pageName, showWatchOptions } = feed;
  const { name: routeName } = useRoute();
  const currentPage = useContext(FeedPageNumberContext);
  const { liked } = useTitleFlags(title);
  const dislike = useStableCallback(() => {
    const finishRemoval = prepareCardRemoval();
    cardActions.dislike();
    finishRemoval(`You disliked ${title.name}`);
  });
  const hasService = getProviders(title).length > 0;
  const hasTrailerButton = pageName !== SCREENS.WATCHLIST && !!title.videos_trailers?.length;
  return (
    <>
      <View style={styles.actions}>
        <AddToWatchlistButton item={title} buttonName="foru" />
        <OutlinedIconButton
          label={liked ? 'Unlike' : 'Like'}
          icon={IMAGES.likeNewButton}
          isActive={liked}
          onPress={cardActions.like}
          hitSlopRight={BUTTON_GAP - 2}
        />
        <OutlinedIconButton label="Dislike" icon={IMAGES.closeplus} onPress={dislike} hitSlopLeft={2} />
        {hasTrailerButton && <TrailerButton onPress={cardActions.watchTrailer} style={styles.trailer} />}
      </View>
      <View style={styles.actions}>
        {hasService && title.content_type !== 'sport' && (
          <WatchNowButton
            item={title}
            cardIndex={index}
            currentPage={currentPage}
            source={routeName}
            openWatchOptionSheet={showWatchOptions}
          />
        )}
        <TitleOptionsButton item={title} handleHideAction={onHide} style={styles.options} />
      </View>
    </>
  );
}

type OutlinedIconButtonProps = {
  label: string;
  icon: ImageSourcePropType;
  isActive?: boolean;
  onPress: () => void;
  /** Extra touch area beside the button. Neighbouring buttons share the gap between them. */
  hitSlopLeft?: number;
  hitSlopRight?: number;
};

export const OutlinedIconButton = memo(function OutlinedIconButton({
  label,
  icon,
  isActive = false,
  onPress,
  hitSlopLeft = BUTTON_GAP,
  hitSlopRight = 12,
}: OutlinedIconButtonProps) {
  return (
    <Touchable
      accessibilityLabel={label}
      hitSlop={{ top: 7, bottom: 7, left: hitSlopLeft, right: hitSlopRight }}
      onPress={onPress}
      style={[styles.frame, isActive && styles.activeFrame]}
    >
      <Image
        source={icon}
        contentFit="contain"
        tintColor={isActive ? color.accent : color.mutedText}
        style={styles.frameIcon}
      />
    </Touchable>
  );
});
