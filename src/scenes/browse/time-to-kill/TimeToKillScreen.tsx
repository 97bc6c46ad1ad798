import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { createReactionHandlers } from '@/account/titles/listReactions';
import { FeedSkeleton } from '@/components/feed/FeedSkeleton';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { SCREENS } from '@/constants/screens';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { usePageParams } from '@/utils/appNavigation';
import { ChipStrip, type Chip } from '../ChipStrip';
import { useTimeToKill } from './useTimeToKill';

/** Must be in steps of 15 minutes, because the page calculates the time from the index. */
const TIMES: Chip[] = [
  { name: '15 min', image: IMAGES.minutes_15 },
  { name: '30 min', image: IMAGES.minutes_30 },
  { name: '45 min', image: IMAGES.minutes_45 },
  { name: '1 hr', image: IMAGES.minutes_60 },
  { name: '1 hr 15', image: IMAGES.minutes_75 },
  { name: '1 hr 30', image: IMAGES.minutes_90 },
  { name: '1 hr 45', image: IMAGES.minutes_105 },
  { name: '2 hrs', image: IMAGES.minutes_120 },
];

const reactions = createReactionHandlers('timeToKill');

/** Titles that fit into the user's spare time. No other page opens this one yet. */
export function TimeToKillScreen() {
  const { selectedIndex: initialIndex = 0, pageName = SCREENS.TIME_TO_KILL } = usePageParams<'TimeToKill'>();
  const [selectedIndex, setSelectedIndex] = useState(initialIndex);
  const { titles, isLoading, hasFailed, load } = useTimeToKill(15 * (selectedIndex + 1));
  return (
    <PageContainer title={pageName} textTransform="none" removeScrollView>
      <ChipStrip
        chips={TIMES}
        selectedIndex={selectedIndex}
        onSelect={setSelectedIndex}
        imageStyle={styles.image}
        selectedImageStyle={styles.selectedImage}
      />
      <View style={styles.list}>
        {isLoading ? (
          <FeedSkeleton filter />
        ) : hasFailed ? (
          <ErrorView errorKey="timetokillerror" handleTryAgain={load} />
        ) : titles.length === 0 ? (
          <EmptyMessage text="No titles of this length yet" />
        ) : (
          <RecommendationFeedList
            pageName={SCREENS.TIME_TO_KILL}
            data={titles}
            hideBottomTab
            {...reactions}
          />
        )}
      </View>
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  image: { height: moderateScale(100), backgroundColor: color.card },
  selectedImage: { borderWidth: 1, backgroundColor: color.bubble },
  list: { flex: 1, marginTop: moderateScale(30) },
});
