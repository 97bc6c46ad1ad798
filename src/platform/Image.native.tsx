import { memo, useCallback, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  Image as ExpoImage,
  type ImageBackgroundProps,
  type ImageErrorEventData,
  type ImageProps,
} from 'expo-image';
import { logIfBug } from '@/utils/caughtErrors';
import { retryImageLater } from './failedImages';

export const Image = memo(function Image({ onError, ...imageProps }: ImageProps) {
  const imageRef = useRef<ExpoImage>(null);
  const handleError = useCallback(
    (event: ImageErrorEventData) => {
      retryImageLater(imageRef, () => void imageRef.current?.reloadAsync().catch(logIfBug));
      onError?.(event);
    },
    [onError],
  );
  return <ExpoImage {...imageProps} ref={imageRef} onError={handleError} />;
});

export const ImageBackground = ({ style, imageStyle, children, ...imageProps }: ImageBackgroundProps) => (
  <View style={style}>
    <Image {...imageProps} style={[StyleSheet.absoluteFill, imageStyle]} />
    {children}
  </View>
);
