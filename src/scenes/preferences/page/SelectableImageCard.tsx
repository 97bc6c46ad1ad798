import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Image, ImageBackground } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { NO_IMAGE, getWebpUrl } from '@/utils/imageUrls';
import { AppText } from '@/components/ui/text/AppText';
import { PosterCard } from '@/components/ui/image/PosterCard';

type SelectableImageCardProps = {
  name?: string;
  imageUrl?: string | null;
  isSelected: boolean;
  onPress: () => void;
};

const CARD_WIDTH = layout.SCREEN_WIDTH / 2 - 2 * moderateScale(15);
const CARD_HEIGHT = moderateScale(120);
const CARD_MARGIN = moderateScale(6);

export const SelectableImageCard = memo(function SelectableImageCard({
  name = '',
  imageUrl,
  isSelected,
  onPress,
}: SelectableImageCardProps) {
  return (
    <View>
      <PosterCard
        accessibilityLabel={name}
        aria-selected={isSelected}
        source={{ uri: imageUrl ? getWebpUrl(CARD_WIDTH, CARD_HEIGHT, imageUrl) : NO_IMAGE }}
        borderRadius={moderateScale(8)}
        onPress={onPress}
        style={[styles.card, isSelected && styles.selectedCard]}
      />
      {/* The caption is outside the poster card, which fades when selected. */}
      <View aria-hidden style={styles.caption}>
        <ImageBackground
          source={IMAGES.cast_bg_top}
          contentFit="fill"
          style={[styles.nameBackground, isSelected && styles.selectedNameBackground]}
        >
          <AppText
            text={name}
            fontStyle={isSelected ? 'semiBold' : 'medium'}
            numberOfLines={2}
            style={[styles.name, isSelected && styles.selectedName]}
          />
        </ImageBackground>
        {isSelected && <Image source={IMAGES.filledGreenHeart} contentFit="contain" style={styles.heart} />}
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  card: {
    width: CARD_WIDTH,
    height: CARD_HEIGHT,
    margin: CARD_MARGIN,
    opacity: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  selectedCard: { opacity: 0.3 },
  caption: {
    position: 'absolute',
    left: CARD_MARGIN,
    bottom: CARD_MARGIN,
    width: CARD_WIDTH,
    height: CARD_HEIGHT,
    justifyContent: 'flex-end',
    pointerEvents: 'none',
  },
  nameBackground: {
    height: moderateScale(71),
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingBottom: moderateScale(10),
    borderRadius: 8,
    overflow: 'hidden',
  },
  selectedNameBackground: { height: CARD_HEIGHT },
  name: { color: color.white, fontSize: moderateScale(16), textAlign: 'center' },
  selectedName: { color: color.activeText },
  heart: {
    position: 'absolute',
    top: moderateScale(55),
    alignSelf: 'center',
    width: moderateScale(23),
    height: moderateScale(20),
  },
});
