import { memo, useCallback, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  Image as PhoneImage,
  type ImageBackgroundProps,
  type ImageErrorEventData,
  type ImageProps,
} from 'expo-image';
import { noteCaught } from '@/utils/caught';
import { noteLostPicture } from './lostPictures';

export const Image = memo(function Image({ onError, ...picture }: ImageProps) {
  const view = useRef<PhoneImage>(null);
  const noteLoss = useCallback(
    (event: ImageErrorEventData) => {
      noteLostPicture(view, () => void view.current?.reloadAsync().catch(noteCaught));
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
