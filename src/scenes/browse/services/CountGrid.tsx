import { StyleSheet, View } from 'react-native';
import { HEADER_HEIGHT } from '@/components/page/header/ScreenHeader';
import { SkeletonGrid } from '@/components/ui/loading/SkeletonGrid';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { GridPage, type GridPageProps } from '../grid/GridPage';
import { COUNT_TILE } from './CountTile';

/** A page with a grid of `CountTile`. */
export const CountGrid = <Entry,>(page: Omit<GridPageProps<Entry>, 'inset' | 'placeholder'>) => (
  <GridPage
    {...page}
    inset={PAGE_MARGIN - COUNT_TILE.gap / 2}
    placeholder={
      <View style={styles.placeholder}>
        <SkeletonGrid width={COUNT_TILE.width} height={COUNT_TILE.height} />
      </View>
    }
  />
);

const styles = StyleSheet.create({
  placeholder: { flex: 1, paddingTop: HEADER_HEIGHT + COUNT_TILE.gap },
});
