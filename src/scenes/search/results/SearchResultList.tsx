import { FlatList, StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Loader } from '@/components/ui/loading/Loader';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { SearchResultRow } from './SearchResultRow';

type SearchResultListProps = {
  items: SearchResultItem[];
  /** 0 if there are no more pages. */
  nextPage: number;
  isLoadingMore: boolean;
  onOpen: (item: SearchResultItem, index: number) => void;
  onLoadMore: () => void;
};

const VISIBLE_ROWS = 7;

export const SearchResultList = ({
  items,
  nextPage,
  isLoadingMore,
  onOpen,
  onLoadMore,
}: SearchResultListProps) => (
  <FlatList
    testID="results"
    data={items}
    keyExtractor={(item, index) => `${index}-${item.id ?? item._id}`}
    initialNumToRender={VISIBLE_ROWS}
    renderItem={({ item, index }) => <SearchResultRow item={item} index={index} onOpen={onOpen} />}
    ListFooterComponent={
      nextPage > 0 ? (
        <Touchable onPress={onLoadMore} style={styles.moreButton}>
          {isLoadingMore && <Loader size={20} />}
          <AppText text=" More results" style={styles.moreText} />
        </Touchable>
      ) : null
    }
    keyboardShouldPersistTaps="handled"
    keyboardDismissMode="on-drag"
    automaticallyAdjustKeyboardInsets
    showsVerticalScrollIndicator={false}
    style={styles.list}
    contentContainerStyle={styles.rows}
  />
);

const styles = StyleSheet.create({
  list: { flex: 1 },
  rows: { gap: moderateScale(8), paddingHorizontal: PAGE_MARGIN, paddingBottom: moderateScale(60) },
  moreButton: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'center',
    width: moderateScale(166),
    height: moderateScale(40),
    marginTop: moderateScale(8),
    borderWidth: 1,
    borderColor: color.mutedText,
    borderRadius: moderateScale(20),
  },
  moreText: { color: color.white, fontSize: moderateScale(14) },
});
