import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { BlurView } from 'expo-blur';
import { useCardPlanCoverage } from '@/account/plans/usePlanCoverage';
import { getWatchAction } from '@/components/title/watch/watchActions';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { getSlideImage, getSlideTitle } from '@/components/slide/slides';
import { GradientView } from '@/components/ui/image/GradientView';
import { Title } from '@/components/ui/text/Title';
import type { BannerRecord, RankingEntry, TitleRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getFreeWatchOptions, isUpcoming } from '@/utils/title/watchOptions';
import { isSameTitleByEitherId } from '@/utils/title/titleIdentity';
import { WatchActionButton } from './WatchActionButton';
import { useCarouselSlidePress } from './useCarouselSlidePress';

const HIDDEN_FROM_SCREEN_READERS = { 'aria-hidden': true };

type CarouselBannerItemProps = { item: RankingEntry; index: number; carouselLength: number };

/** One slide: an image above a card. The edges of the neighbouring cards are visible beside it. */
export const CarouselBannerItem = memo(function CarouselBannerItem({
  item,
  index,
  carouselLength,
}: CarouselBannerItemProps) {
  const { handleSlidePress, handleActionPress } = useCarouselSlidePress(item);
  const title = getSlideTitle(item);
  if (!title && !item.banner) return null;
  return (
    <Touchable isExtraTouchArea onPress={handleSlidePress}>
      <Touchable
        accessibilityLabel={title?.name ?? item.banner?.custom_text ?? item.banner?.name}
        onPress={handleSlidePress}
        style={styles.image}
      >
        <Image
          source={getSlideImage(item)}
          contentFit="cover"
          transition={200}
          style={StyleSheet.absoluteFill}
        />
        <GradientView colors={FADE_COLORS} locations={FADE_LOCATIONS} style={styles.fade} />
      </Touchable>
      <View style={styles.cards}>
        <View style={[styles.neighbourEdge, styles.leftEdge, index > 0 && styles.glass]} />
        <BlurView intensity={25} tint="default" style={styles.card}>
          <View style={[StyleSheet.absoluteFill, styles.cardShade]} />
          {title ? (
            <TitleInfo
              title={title}
              isSeries={item.content_type === 'show'}
              onPressAction={handleActionPress}
            />
          ) : (
            <BannerText banner={item.banner!} />
          )}
        </BlurView>
        <View style={[styles.neighbourEdge, styles.rightEdge, index < carouselLength - 1 && styles.glass]} />
      </View>
    </Touchable>
  );
});

const BannerText = ({ banner }: { banner: BannerRecord }) => (
  <View style={styles.bannerText}>
    <Title
      text={banner.custom_text}
      numberOfLines={2}
      textProps={HIDDEN_FROM_SCREEN_READERS}
      style={styles.headline}
    />
    <View style={styles.callToAction}>
      <AppText text={banner.custom_cta_text} fontStyle="semiBold" style={styles.callToActionText} />
    </View>
  </View>
);

type TitleInfoProps = { title: TitleRecord; isSeries: boolean; onPressAction: () => void };

function TitleInfo({ title, isSeries, onPressAction }: TitleInfoProps) {
  const coverage = useCardPlanCoverage(title);
  const watchAction = getWatchAction(title, coverage);
  // The release date of a series may be that of its next season. Without episodes, we can't tell, so ignore it.
  const titleForReleaseCheck =
    isSeries && !title.episodes?.length ? { ...title, release_date: undefined } : title;
  const hasActionButton = coverage.watchOption && !isUpcoming(titleForReleaseCheck);
  const [displayedOption] =
    watchAction === 'watchFree'
      ? getFreeWatchOptions(title)
      : [coverage.watchOption ?? title.where_to_watch?.[0]];
  const isOnWatchlist = useContextStore((state) =>
    state.watchlist.data.some((savedTitle) => isSameTitleByEitherId(savedTitle, title)),
  );
  // The carousel's titles are loaded without this flag.
  const titleWithWatchlistFlag = useMemo(
    () => ({ ...title, addedToWatchList: isOnWatchlist }),
    [title, isOnWatchlist],
  );
  return (
    <View style={styles.titleInfo}>
      {isSeries && (
        <View style={styles.badge}>
          <AppText text={UI_TEXT.newSeason} fontStyle="medium" style={styles.badgeText} />
        </View>
      )}
      <AppText
        text={title.name}
        fontStyle="semiBold"
        numberOfLines={1}
        textProps={HIDDEN_FROM_SCREEN_READERS}
        style={styles.name}
      />
      <AppText text={displayedOption?.provider?.name} numberOfLines={1} style={styles.service} />
      <View style={styles.buttons}>
        {hasActionButton && <WatchActionButton action={watchAction} onPress={onPressAction} />}
        <View style={styles.rightButtons}>
          {!!title.strimzo_rating && (
            <View style={styles.rating}>
              <AppText text={title.strimzo_rating} fontStyle="medium" style={styles.ratingText} />
            </View>
          )}
          <AddToWatchlistButton item={titleWithWatchlistFlag} buttonName="carousalButton" />
        </View>
      </View>
    </View>
  );
}

const FADE_COLORS = ['rgba(18,8,50,0)', 'rgba(18,8,50,0)', 'rgba(18,9,50,1)', 'rgba(19,11,46,1)'] as const;
const FADE_LOCATIONS = [0, 0.4, 0.92, 1] as const;
const GLASS = withOpacity(color.white, 0.25);

const styles = StyleSheet.create({
  image: { aspectRatio: 16 / 9 },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '90%' },
  cards: {
    flexDirection: 'row',
    gap: moderateScale(8),
    height: moderateScale(120),
    marginTop: -moderateScale(20),
  },
  neighbourEdge: { width: '5%' },
  leftEdge: { borderTopRightRadius: moderateScale(6), borderBottomRightRadius: moderateScale(6) },
  rightEdge: { borderTopLeftRadius: moderateScale(6), borderBottomLeftRadius: moderateScale(6) },
  glass: { backgroundColor: GLASS },
  card: { flex: 1, overflow: 'hidden', borderRadius: moderateScale(6), backgroundColor: GLASS },
  cardShade: { backgroundColor: 'rgba(128,128,128,0.4)' },

  bannerText: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: moderateScale(12) },
  headline: { textAlign: 'center', paddingHorizontal: moderateScale(14) },
  callToAction: {
    justifyContent: 'center',
    height: moderateScale(35),
    paddingHorizontal: moderateScale(18),
    borderRadius: moderateScale(8),
    backgroundColor: color.accent,
  },
  callToActionText: { color: color.black, fontSize: moderateScale(15) },

  titleInfo: { flex: 1, justifyContent: 'center', paddingHorizontal: moderateScale(12) },
  badge: {
    alignSelf: 'flex-start',
    borderRadius: moderateScale(2),
    backgroundColor: '#F81351',
  },
  badgeText: { color: color.white, fontSize: moderateScale(11) },
  name: { color: color.white, fontSize: moderateScale(18) },
  service: { color: color.white, fontSize: moderateScale(13) },
  buttons: { flexDirection: 'row', alignItems: 'center', marginTop: moderateScale(6) },
  rightButtons: { flexDirection: 'row', gap: moderateScale(8), marginLeft: 'auto' },
  rating: {
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: moderateScale(35),
    height: moderateScale(35),
    paddingHorizontal: moderateScale(8),
    borderWidth: 1,
    borderRadius: moderateScale(5),
    borderColor: withOpacity(color.white, 0.31),
  },
  ratingText: { color: color.white, fontSize: moderateScale(12) },
});
