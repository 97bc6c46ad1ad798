import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { NO_IMAGE } from '@/utils/imageUrls';

type PersonPickerTileProps = {
  name?: string;
  imageUrl?: string | null;
  isSelected: boolean;
  onPress: () => void;
  activeTextColor: string;
};

export const PersonPickerTile = memo(function PersonPickerTile({
  name = '',
  imageUrl,
  isSelected,
  onPress,
  activeTextColor,
}: PersonPickerTileProps) {
  return (
    <Touchable
      accessibilityLabel={name}
      aria-selected={isSelected}
      onPress={onPress}
      style={[styles.tile, isSelected && styles.selectedTile]}
    >
      <View style={[styles.image, isSelected && styles.dimmed]}>
        <PosterImage
          source={imageUrl || NO_IMAGE}
          width={moderateScale(75)}
          height={moderateScale(111)}
          borderRadius={moderateScale(8)}
          placeholderSize={styles.placeholder}
        />
      </View>
      {isSelected && <Image source={IMAGES.cast_bg_top} contentFit="fill" style={styles.nameBackground} />}
      <AppText
        text={name}
        fontStyle={isSelected ? 'semiBold' : 'medium'}
        numberOfLines={2}
        style={[styles.name, isSelected && { color: activeTextColor }]}
      />
      {isSelected && <Image source={IMAGES.filledGreenHeart} contentFit="contain" style={styles.heart} />}
    </Touchable>
  );
});

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    width: moderateScale(103),
    minHeight: moderateScale(164),
    marginBottom: moderateScale(12),
    paddingTop: moderateScale(8),
    paddingBottom: moderateScale(4),
    borderRadius: moderateScale(8),
    overflow: 'hidden',
    backgroundColor: color.popup,
  },
  selectedTile: { backgroundColor: withOpacity(color.popup, 0.15) },
  // Taps on the image go to the tile.
  image: { pointerEvents: 'none' },
  dimmed: { opacity: 0.35 },
  placeholder: { width: moderateScale(56), height: moderateScale(82) },
  nameBackground: { position: 'absolute', left: 0, right: 0, bottom: 0, height: moderateScale(90) },
  name: {
    marginTop: moderateScale(4),
    paddingHorizontal: moderateScale(4),
    color: color.white,
    fontSize: moderateScale(13),
    textAlign: 'center',
  },
  heart: {
    position: 'absolute',
    top: moderateScale(52),
    alignSelf: 'center',
    width: moderateScale(23),
    height: moderateScale(20),
  },
});
