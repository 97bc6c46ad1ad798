import { ScrollView, StyleSheet, View } from 'react-native';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { PageContainer } from '@/components/page/PageContainer';
import { HEADER_HEIGHT } from '@/components/page/header/ScreenHeader';
import { AppButton } from '@/components/ui/button/AppButton';
import { SortSheet } from '@/components/ui/popup/SortSheet';
import { useContextStore } from '@/context-store/StoreProvider';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

/** Placeholder labels. The typo is intentional. */
const PLACEHOLDER_CATEGORIES = ['Popular', 'Moiews', 'Shows', 'Awards'];
const noop = () => {};

/** An unfinished page for a person's titles. It shows the For You feed. Its categories and sort options do nothing. */
export function CastTitlesSeeAllScreen() {
  const titles = useContextStore((state) => state.recommendations.data);
  return (
    <PageContainer translucent removeScrollView title="Meher Fernandes">
      <View style={styles.controls}>
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.categories}
        >
          {PLACEHOLDER_CATEGORIES.map((category) => (
            <AppButton
              key={category}
              text={category}
              onClick={noop}
              buttonStyle={styles.category}
              textStyle={styles.categoryText}
            />
          ))}
        </ScrollView>
        <SortSheet style={styles.sortButton} />
      </View>
      <RecommendationFeedList data={titles} />
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  controls: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: HEADER_HEIGHT + moderateScale(17),
    marginBottom: moderateScale(30),
  },
  categories: { gap: moderateScale(10), paddingHorizontal: moderateScale(13) },
  category: {
    width: moderateScale(83),
    height: moderateScale(30),
    paddingHorizontal: 0,
    borderWidth: 1,
    borderRadius: moderateScale(15),
    borderColor: color.frame,
    backgroundColor: 'transparent',
  },
  categoryText: { color: color.white, fontSize: moderateScale(11) },
  sortButton: { marginHorizontal: moderateScale(13) },
});
