import { useReducer, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { isWebUrl } from '@/platform/isWebUrl';
import { useAutoRetry } from '@/platform/useLoad';
import { WebPage } from '@/platform/WebPage';
import { color } from '@/theme/colors';
import { Scale } from '@/theme/scale';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { useShouldPlay } from './useShouldPlay';

const VIDEO_WIDTH = Scale.screenWidth;
const VIDEO_HEIGHT = PixelRatio.roundToNearestPixel(VIDEO_WIDTH / (16 / 9));

/** Embeds the web page of a video that isn't on YouTube. The video starts when the user taps it. */
export function WebTrailerPlayer({ videoUrl = '' }: { videoUrl?: string }) {
  const [isLoading, setIsLoading] = useState(true);
  // Users pause the video in the web page itself, so there is no paused state here.
  const shouldPlay = useShouldPlay();
  const [reloadCount, reload] = useReducer((count: number) => count + 1, 0);
  useAutoRetry(() => isLoading && reload());
  return (
    <View style={styles.container}>
      {isWebUrl(videoUrl) ? (
        <>
          <WebPage
            key={reloadCount}
            url={videoUrl}
            // Hidden until it loads, because a failed page would show the browser's error.
            style={[styles.webPage, isLoading && styles.hidden]}
            shouldPauseMedia={!shouldPlay}
            onLoadStart={() => setIsLoading(true)}
            onLoad={() => setIsLoading(false)}
          />
          {isLoading && <LoaderOverlay />}
        </>
      ) : (
        <PosterImage width={VIDEO_WIDTH} height={VIDEO_HEIGHT} borderRadius={0} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  container: {
    height: VIDEO_HEIGHT,
    alignSelf: 'stretch',
    overflow: 'hidden',
    backgroundColor: color.background,
  },
  webPage: { flex: 1 },
  hidden: { opacity: 0 },
});
