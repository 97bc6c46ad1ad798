import { memo, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { Image } from '@/platform/Image';
import { launchScreen } from '@/platform/launchScreen';
import { IMAGES } from '@/theme/images';

/** Also hides the native launch screen, because a page that renders this image is ready to be seen. */
export const BackgroundImage = memo(function BackgroundImage() {
  useEffect(() => launchScreen.hide());
  return <Image source={IMAGES.app_bg_image} contentFit="fill" style={StyleSheet.absoluteFill} />;
});
