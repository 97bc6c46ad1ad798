import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale, Scale } from '@/theme/scale';

export type TitleCountTileProps = {
  /** Describes the image to screen readers. */
  name?: string;
  filmCount?: number;
  seriesCount?: number;
  /** Called with "movies" or "shows" when the user taps that number, and without a kind when they tap the image. */
  onPress?: (kind?: 'movies' | 'shows') => void;
  /** The image: a logo, an icon or a letter. */
  children: ReactNode;
};

/** A service, genre or language, with the number of films and series that it has. */
export const TitleCountTile = ({
  name = '',
  filmCount = 0,
  seriesCount = 0,
  onPress,
  children,
}: TitleCountTileProps) => (
  <View style={styles.tile}>
    <Touchable
      accessibilityLabel={name}
      disabled={!onPress}
      onPress={onPress && (() => onPress())}
      style={styles.image}
    >
      {children}
    </Touchable>
    <View style={styles.counts}>
      <Count label="MOVIES" count={filmCount} onPress={onPress && (() => onPress('movies'))} />
      <Count label="SHOWS" count={seriesCount} onPress={onPress && (() => onPress('shows'))} />
    </View>
  </View>
);

const Count = ({ label, count, onPress }: { label: string; count: number; onPress?: () => void }) => (
  <Touchable disabled={!onPress} onPress={onPress} style={styles.count}>
    <AppText text={count} fontStyle="semiBold" style={styles.number} />
    <AppText text={label} fontStyle="medium" style={styles.label} />
  </Touchable>
);

const GAP = moderateScale(12);
const IMAGE_HEIGHT = moderateScale(89);
const COUNTS_HEIGHT = moderateScale(49);

export const TITLE_COUNT_TILE_LAYOUT = {
  width: (Scale.screenWidth - 2 * PAGE_MARGIN - GAP) / 2,
  height: IMAGE_HEIGHT + COUNTS_HEIGHT,
  gap: GAP,
};

const styles = StyleSheet.create({
  tile: {
    width: TITLE_COUNT_TILE_LAYOUT.width,
    marginTop: GAP,
    marginLeft: GAP / 2,
    borderRadius: moderateScale(8),
    overflow: 'hidden',
    backgroundColor: color.popup,
  },
  image: { height: IMAGE_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  counts: { flexDirection: 'row', height: COUNTS_HEIGHT },
  count: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  number: { color: color.white, fontSize: moderateScale(14) },
  label: { color: color.captionText, fontSize: moderateScale(9) },
});
