import { memo } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { RatingBadge } from './RatingBadge';
import { formatMovieCast, isStory, getRowFacts } from './resultFacts';

type SearchResultRowProps = {
  item: SearchResultItem;
  index: number;
  onOpen: (item: SearchResultItem, index: number) => void;
};

export const SearchResultRow = memo(function SearchResultRow({ item, index, onOpen }: SearchResultRowProps) {
  const cast = formatMovieCast(item);
  return (
    <Touchable onPress={() => onOpen(item, index)} style={resultRowStyle}>
      <PosterImage
        source={item.images}
        width={moderateScale(isStory(item) ? 89 : 50)}
        height={moderateScale(isStory(item) ? 58 : 75)}
        borderRadius={5}
      />
      <View style={styles.textColumn}>
        <AppText text={item.name} fontStyle="bold" numberOfLines={2} style={styles.name} />
        <View style={styles.factLine}>
          <RatingBadge rating={item.strimzo_rating} />
          <AppText text={getRowFacts(item).join(' • ')} style={styles.facts} />
        </View>
        {cast !== '' && <AppText text={cast} numberOfLines={2} style={styles.cast} />}
      </View>
      <Image source={IMAGES.rightNewArrow} contentFit="contain" style={styles.arrow} />
    </Touchable>
  );
});

/** The style of a row and of its skeleton. */
export const resultRowStyle: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: moderateScale(12),
  padding: moderateScale(8),
  borderRadius: moderateScale(8),
  backgroundColor: color.block,
};

const styles = StyleSheet.create({
  textColumn: { flex: 1, gap: moderateScale(4) },
  name: { color: color.white, fontSize: moderateScale(14) },
  factLine: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(6) },
  facts: { flexShrink: 1, color: withOpacity(color.softText, 0.7), fontSize: moderateScale(11) },
  cast: { color: color.mutedText, fontSize: moderateScale(12) },
  arrow: { width: moderateScale(14), height: moderateScale(14), marginRight: moderateScale(4) },
});
