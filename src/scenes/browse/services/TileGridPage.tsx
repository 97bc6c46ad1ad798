import { StyleSheet, View } from 'react-native';
import { HEADER_HEIGHT } from '@/components/page/header/ScreenHeader';
import { SkeletonGrid } from '@/components/ui/loading/SkeletonGrid';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { GridPage, type GridPageProps } from '../grid/GridPage';
import { TITLE_COUNT_TILE_LAYOUT } from './TitleCountTile';

export const TileGridPage = <Entry,>(pageProps: Omit<GridPageProps<Entry>, 'inset' | 'placeholder'>) => (
  <GridPage
    {...pageProps}
    inset={PAGE_MARGIN - TITLE_COUNT_TILE_LAYOUT.gap / 2}
    placeholder={
      <View style={styles.placeholder}>
        <SkeletonGrid width={TITLE_COUNT_TILE_LAYOUT.width} height={TITLE_COUNT_TILE_LAYOUT.height} />
      </View>
    }
  />
);

const styles = StyleSheet.create({
  placeholder: { flex: 1, paddingTop: HEADER_HEIGHT + TITLE_COUNT_TILE_LAYOUT.gap },
});
