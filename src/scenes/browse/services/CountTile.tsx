import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { HEADER_HEIGHT } from '@/components/page/header/ScreenHeader';
import { SkeletonGrid } from '@/components/ui/loading/SkeletonGrid';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale, Scale } from '@/theme/scale';
import { GridPage, type GridPageProps } from '../grid/GridPage';

export type CountTileProps = {
  /** Describes the image to screen readers. */
  name?: string;
  movies?: number;
  shows?: number;
  /** Called with "movies" or "shows" if the user pressed that number. */
  onPress?: (kind?: 'movies' | 'shows') => void;
  /** The image: a logo, an icon or a letter. */
  children: ReactNode;
};

/** A service, genre or language, with its numbers of films and series. */
export const CountTile = ({ name = '', movies = 0, shows = 0, onPress, children }: CountTileProps) => (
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
      <Count label="MOVIES" count={movies} onPress={onPress && (() => onPress('movies'))} />
      <Count label="SHOWS" count={shows} onPress={onPress && (() => onPress('shows'))} />
    </View>
  </View>
);

const Count = ({ label, count, onPress }: { label: string; count: number; onPress?: () => void }) => (
  <Touchable disabled={!onPress} onPress={onPress} style={styles.count}>
    <AppText text={count} fontStyle="semiBold" style={styles.number} />
    <AppText text={label} fontStyle="medium" style={styles.label} />
  </Touchable>
);

/** A page of count tiles. */
export const CountGrid = <Entry,>(page: Omit<GridPageProps<Entry>, 'inset' | 'placeholder'>) => (
  <GridPage
    {...page}
    inset={PAGE_MARGIN - TILE_GAP / 2}
    placeholder={
      <View style={styles.placeholder}>
        <SkeletonGrid width={TILE_WIDTH} height={IMAGE_HEIGHT + COUNTS_HEIGHT} />
      </View>
    }
  />
);

const TILE_GAP = moderateScale(12);
const TILE_WIDTH = (Scale.screenWidth - 2 * PAGE_MARGIN - TILE_GAP) / 2;
const IMAGE_HEIGHT = moderateScale(89);
const COUNTS_HEIGHT = moderateScale(49);

const styles = StyleSheet.create({
  placeholder: { flex: 1, paddingTop: HEADER_HEIGHT + TILE_GAP },
  tile: {
    width: TILE_WIDTH,
    marginTop: TILE_GAP,
    marginLeft: TILE_GAP / 2,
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
