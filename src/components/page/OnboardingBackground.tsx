import { useEffect, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Image } from '@/platform/Image';
import { launchScreen } from '@/platform/launchScreen';
import { IMAGES } from '@/theme/images';
import { BaseContainer } from './BaseContainer';

/**
 * The frame of onboarding and preference pages, with a glow at the top. Also hides the native launch screen, because a
 * page that renders this frame is ready to be seen.
 */
export function OnboardingBackground({ children }: { children?: ReactNode }) {
  useEffect(() => launchScreen.hide(), []);
  return (
    <BaseContainer
      background={<Image source={IMAGES.onboardTopBackgroundImage} contentFit="cover" style={styles.glow} />}
    >
      {children}
    </BaseContainer>
  );
}

const styles = StyleSheet.create({
  glow: { position: 'absolute', top: 0, left: 0, width: '100%', height: '40%' },
});
