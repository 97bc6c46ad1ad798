import { useRef } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { SCREENS } from '@/constants/screens';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { usePageParams } from '@/utils/appNavigation';
import { BaseContainer } from '@/components/page/BaseContainer';
import { ErrorFallbackScreen } from '@/components/page/error/ErrorFallbackScreen';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { NowPlaying } from './NowPlaying';
import { TrailerListRow } from './TrailerListRow';
import { TrailerPlayer } from './TrailerPlayer';
import { useTrailerQueue } from './useTrailerQueue';

/** Plays all trailers of a title, or Home's list with one trailer for each title. */
export function TrailerScreen() {
  const isFromHome = usePageParams<'Trailer'>().pageName === SCREENS.HOME;
  const { trailer, title, upNext, shouldPlay, ignoresAutoplaySettings, playTrailer, autoplayNext } =
    useTrailerQueue();
  const list = useRef<FlatList>(null);
  if (!trailer) return <ErrorFallbackScreen />;
  return (
    <BaseContainer
      background={
        <Image source={IMAGES.onboardTopBackgroundImage} contentFit="cover" style={styles.background} />
      }
    >
      <View style={styles.page}>
        <ScreenHeader title="Now Playing" />
        <TrailerPlayer
          trailer={trailer}
          play={shouldPlay}
          ignoresAutoplaySettings={ignoresAutoplaySettings}
          hasCountdown={isFromHome}
          onEnded={autoplayNext}
        />
        <FlatList
          ref={list}
          data={upNext}
          keyExtractor={({ index }) => String(index)}
          ListHeaderComponent={<NowPlaying title={title} hasNext={upNext.length > 0} />}
          renderItem={({ item }) => (
            <TrailerListRow
              item={item.trailer}
              // Home's list has one trailer per title, so the title's name is enough.
              movieName={isFromHome ? item.title?.name : ''}
              onPress={() => {
                playTrailer(item.index);
                list.current?.scrollToOffset({ offset: 0 });
              }}
            />
          )}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={styles.list}
        />
      </View>
    </BaseContainer>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  background: { position: 'absolute', top: 0, left: 0, width: '100%', height: '30%' },
  list: { paddingBottom: '20%' },
});
