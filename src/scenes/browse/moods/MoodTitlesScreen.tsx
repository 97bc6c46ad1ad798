import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { createReactionHandlers } from '@/account/titles/listReactions';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { PageContainer } from '@/components/page/PageContainer';
import { AppText } from '@/components/ui/text/AppText';
import { useContextStore } from '@/context-store/StoreProvider';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { usePageParams } from '@/utils/appNavigation';
import { ChipStrip } from '../ChipStrip';
import { moods } from './moods';

const reactions = createReactionHandlers('forYou');

/** A row of moods above the titles from For You. The server has no moods, so choosing one only highlights it. */
export function MoodTitlesScreen() {
  const { selectedIndex: initialIndex = 0 } = usePageParams<'SelectedMoodScreen'>();
  const [selectedIndex, setSelectedIndex] = useState(initialIndex);
  const titles = useContextStore((state) => state.recommendations.data);
  return (
    <PageContainer title="RoadTrip Movies" textTransform="none" removeScrollView>
      <AppText text={UI_TEXT.allMoods} fontStyle="light" style={styles.heading} />
      <ChipStrip chips={moods} selectedIndex={selectedIndex} onSelect={setSelectedIndex} />
      <View style={styles.list}>
        {titles.length > 0 ? (
          <RecommendationFeedList data={titles} hideBottomTab {...reactions} />
        ) : (
          <EmptyMessage text="Your recommendations will appear here" />
        )}
      </View>
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  heading: {
    marginRight: PAGE_MARGIN,
    color: color.white,
    fontSize: moderateScale(14),
    textAlign: 'right',
  },
  list: { flex: 1, marginTop: moderateScale(30) },
});
