import { memo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { AppText } from '@/components/ui/text/AppText';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { color, withOpacity } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { getPosterURL } from '@/utils/title/titleFacts';
import { toTitleRecord } from '../searchEvents';
import { RatingBadge } from './RatingBadge';
import { getCardFacts, formatMovieCast } from './resultFacts';

type PosterStripProps = {
  data: SearchResultItem[];
  onOpen: (item: SearchResultItem, index: number) => void;
  /** Shows an item's `images` instead of its poster, if it has any. */
  prefersImage?: boolean;
};

/** A horizontal list of trending titles or recent searches. */
export const PosterStrip = memo(function PosterStrip({ data, onOpen, prefersImage }: PosterStripProps) {
  return (
    <FlatList
      horizontal
      data={data}
      keyExtractor={(item, index) => item.id ?? item._id ?? String(index)}
      initialNumToRender={5}
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.strip}
      renderItem={({ item, index }) => (
        <Touchable onPress={() => onOpen(item, index)} style={styles.card}>
          <PosterImage
            source={(prefersImage && item.images) || getPosterURL(toTitleRecord(item))}
            width={moderateScale(90)}
            height={moderateScale(135)}
            borderRadius={5}
          />
          <AppText text={item.name} fontStyle="bold" numberOfLines={2} style={styles.name} />
          <AppText text={getCardFacts(item).join(' • ')} numberOfLines={2} style={styles.facts} />
          {formatMovieCast(item) !== '' && (
            <AppText text={formatMovieCast(item)} numberOfLines={2} style={styles.cast} />
          )}
          <View style={styles.badge}>
            <RatingBadge rating={item.strimzo_rating} />
          </View>
        </Touchable>
      )}
    />
  );
});

export const PosterStripSkeleton = () => (
  <View style={[styles.strip, styles.skeleton]}>
    {[0, 1, 2, 3].map((index) => (
      <View key={index}>
        <SkeletonBlock wrapperStyle={styles.posterBlock} />
        <SkeletonBlock wrapperStyle={styles.nameBlock} />
        <SkeletonBlock wrapperStyle={styles.factsBlock} />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  strip: { gap: 12, paddingHorizontal: PAGE_MARGIN, paddingBottom: moderateScale(12) },
  card: { width: moderateScale(90) },
  badge: { position: 'absolute', top: 5, left: 5 },
  name: { marginTop: moderateScale(6), color: color.white, fontSize: moderateScale(13) },
  facts: { marginTop: 2, color: withOpacity(color.softText, 0.7), fontSize: moderateScale(11) },
  // As tall as cards with two-line names.
  skeleton: { flexDirection: 'row', height: moderateScale(214), overflow: 'hidden' },
  posterBlock: { width: moderateScale(90), height: moderateScale(135), borderRadius: 5 },
  nameBlock: {
    width: moderateScale(80),
    height: moderateScale(13),
    marginTop: moderateScale(9),
    borderRadius: 2,
  },
  factsBlock: { width: moderateScale(55), height: moderateScale(11), marginTop: 6, borderRadius: 2 },
  cast: { marginTop: 2, color: color.mutedText, fontSize: moderateScale(11) },
});
