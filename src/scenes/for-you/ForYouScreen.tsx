import { StyleSheet, View } from 'react-native';
import { BaseContainer } from '@/components/page/BaseContainer';
import { ErrorView } from '@/components/page/ErrorView';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { MainHeader } from '@/components/page/MainHeader';
import { SkeletonList } from '@/components/ui/SkeletonList';
import { SCREENS } from '@/constants/screens';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { useForYouFeed } from './useForYouFeed';
import { useForYouReactions } from './useForYouReactions';

export function ForYouScreen() {
  const { status, load, refresh, ...feed } = useForYouFeed();
  const reactions = useForYouReactions();
  return (
    <BaseContainer edges="top">
      <View style={styles.page}>
        <Image source={IMAGES.onboardTopBackgroundImage} contentFit="cover" style={styles.band} />
        <MainHeader route="ForYou" />
        {status === 'waiting' && <SkeletonList />}
        {status === 'failed' && <ErrorView handleTryAgain={load} />}
        {status === 'ready' && (
          <RecommendationFeedList
            pageName={SCREENS.FOR_YOU}
            showWatchListButton
            handleOnRefresh={refresh}
            {...feed}
            {...reactions}
          />
        )}
      </View>
    </BaseContainer>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  band: { position: 'absolute', top: 0, left: 0, width: '100%', height: '30%' },
});
