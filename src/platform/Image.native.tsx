import { memo, useCallback, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  Image as PhoneImage,
  type ImageBackgroundProps,
  type ImageErrorEventData,
  type ImageProps,
} from 'expo-image';
import { logIfBug } from '@/utils/caughtErrors';
import { retryImageLater } from './failedImages';

export const Image = memo(function Image({ onError, ...picture }: ImageProps) {
  const view = useRef<PhoneImage>(null);
  const noteLoss = useCallback(
    (event: ImageErrorEventData) => {
      retryImageLater(view, () => void view.current?.reloadAsync().catch(logIfBug));
      onError?.(event);
    },
    [onError],
  );
  return <PhoneImage {...picture} ref={view} onError={noteLoss} />;
});

export const ImageBackground = ({ style, imageStyle, children, ...picture }: ImageBackgroundProps) => (
  <View style={style}>
    <Image {...picture} style={[StyleSheet.absoluteFill, imageStyle]} />
    {children}
  </View>
);
