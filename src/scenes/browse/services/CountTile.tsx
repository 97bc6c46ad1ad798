import type { ReactNode } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { moderateScale, Scale } from '@/theme/scale';
import { GridPage, type GridPageProps } from '../grid/GridPage';

export type CountTileProps = {
  /** Says what the tile is about to people who cannot see its picture. */
  name?: string;
  movies?: number;
  shows?: number;
  /** With the kind when its number was tapped. */
  onPress?: (kind?: 'movies' | 'shows') => void;
  /** The picture. */
  children: ReactNode;
};

/** A service, genre or language with the numbers of its films and series. */
export const CountTile = ({ name = '', movies = 0, shows = 0, onPress, children }: CountTileProps) => (
  <View style={styles.tile}>
    <TouchableOpacity
      accessibilityRole={onPress && 'button'}
      accessibilityLabel={name}
      activeOpacity={0.7}
      disabled={!onPress}
      onPress={() => onPress?.()}
      style={styles.picture}
    >
      {children}
    </TouchableOpacity>
    <View style={styles.counts}>
      <Count of="MOVIES" count={movies} onPress={onPress && (() => onPress('movies'))} />
      <Count of="SHOWS" count={shows} onPress={onPress && (() => onPress('shows'))} />
    </View>
  </View>
);

const Count = ({ of: kind, count, onPress }: { of: string; count: number; onPress?: () => void }) => (
  <TouchableOpacity
    accessibilityRole={onPress && 'button'}
    activeOpacity={0.7}
    disabled={!onPress}
    onPress={onPress}
    style={styles.count}
  >
    <AppText text={count} fontStyle="semiBold" style={styles.number} />
    <AppText text={kind} fontStyle="medium" style={styles.kind} />
  </TouchableOpacity>
);

/** A page of such tiles. */
export const CountGrid = <Entry,>(page: Omit<GridPageProps<Entry>, 'inset'>) => (
  <GridPage {...page} inset={GAP / 2} />
);

const GAP = moderateScale(12);

const styles = StyleSheet.create({
  tile: {
    width: (Scale.screenWidth - 3 * GAP) / 2,
    marginTop: GAP,
    marginLeft: GAP / 2,
    borderRadius: moderateScale(8),
    overflow: 'hidden',
    backgroundColor: '#1F1140',
  },
  picture: { height: moderateScale(89), alignItems: 'center', justifyContent: 'center' },
  counts: { flexDirection: 'row', height: moderateScale(49) },
  count: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  number: { color: color.white, fontSize: moderateScale(14) },
  kind: { color: color.captionText, fontSize: moderateScale(9) },
});
