import { useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { isWebPage } from '@/platform/isWebPage';
import { WebPage } from '@/platform/WebPage';
import { color } from '@/theme/colors';
import { Scale } from '@/theme/scale';
import { PosterImage } from '@/components/ui/picture/PosterImage';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { useWanted } from './useWanted';

const WIDTH = Scale.screenWidth;
const HEIGHT = PixelRatio.roundToNearestPixel(WIDTH / (16 / 9));

/** A video that is neither a file nor on YouTube, on the page where it is shown. It waits for a tap. */
export function WebTrailerPlayer({ videoUrl = '' }: { videoUrl?: string }) {
  const [isLoading, setIsLoading] = useState(true);
  const isWanted = useWanted(false, () => {});
  return (
    <View style={styles.box}>
      {isWebPage(videoUrl) ? (
        <>
          <WebPage
            url={videoUrl}
            style={styles.page}
            isLeft={!isWanted}
            onLoadStart={() => setIsLoading(true)}
            onLoad={() => setIsLoading(false)}
          />
          {isLoading && <LoaderOverlay />}
        </>
      ) : (
        <PosterImage width={WIDTH} height={HEIGHT} borderRadius={0} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { height: HEIGHT, alignSelf: 'stretch', overflow: 'hidden', backgroundColor: color.background },
  page: { flex: 1 },
});
