import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, type ImageSourcePropType, type StyleProp } from 'react-native';
import type { ImageStyle } from 'expo-image';
import { Touchable } from '@/components/ui/button/Touchable';
import { Title } from '@/components/ui/text/Title';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

export type Chip = { name: string; image: ImageSourcePropType };

type ChipStripProps = {
  chips: readonly Chip[];
  selectedIndex: number;
  onSelect: (index: number) => void;
  imageStyle?: StyleProp<ImageStyle>;
  selectedImageStyle?: StyleProp<ImageStyle>;
};

const CHIP_WIDTH = moderateScale(100);
const CHIP_GAP = moderateScale(14);

/** A row of images with names. It scrolls to the selected one, but keeps the one before it visible. */
export function ChipStrip({
  chips,
  selectedIndex,
  onSelect,
  imageStyle,
  selectedImageStyle,
}: ChipStripProps) {
  const strip = useRef<ScrollView>(null);
  const [isLaidOut, setIsLaidOut] = useState(false);
  useEffect(() => {
    if (!isLaidOut) return;
    // Wait a moment, so that the chip is highlighted before the row scrolls.
    const x = Math.max(0, selectedIndex - 1) * (CHIP_WIDTH + CHIP_GAP);
    const timer = setTimeout(() => strip.current?.scrollTo({ x }), 100);
    return () => clearTimeout(timer);
  }, [selectedIndex, isLaidOut]);

  return (
    <ScrollView
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      onContentSizeChange={() => setIsLaidOut(true)}
      style={styles.strip}
      contentContainerStyle={styles.chips}
    >
      {chips.map(({ name, image }, index) => {
        const isSelected = index === selectedIndex;
        return (
          <Touchable
            key={name}
            aria-selected={isSelected}
            onPress={() => onSelect(index)}
            style={styles.chip}
          >
            <Image
              source={image}
              style={[styles.image, imageStyle, isSelected && [styles.selectedImage, selectedImageStyle]]}
            />
            <Title text={name} style={[styles.name, isSelected && styles.selectedName]} />
          </Touchable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginTop: moderateScale(19) },
  chips: { gap: CHIP_GAP, paddingHorizontal: PAGE_MARGIN },
  chip: { alignItems: 'center', gap: moderateScale(6), width: CHIP_WIDTH },
  image: { width: CHIP_WIDTH, height: moderateScale(130), borderRadius: 10 },
  selectedImage: { borderWidth: 2, borderColor: color.activeText },
  name: { fontSize: moderateScale(14), textAlign: 'center' },
  selectedName: { color: color.activeText },
});
