import { Suspense, type ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ErrorFallbackScreen } from '@/components/page/error/ErrorFallbackScreen';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { color } from '@/theme/colors';

type ScreenLayoutProps = { children: ReactElement; options: object };

const isTransparentModal = (options: object) =>
  'presentation' in options && options.presentation === 'transparentModal';

/**
 * Shows a loader until the screen has loaded. Catches errors that the screen's own error boundary can't, such as those
 * in its hooks.
 */
export const screenLayout = ({ children, options }: ScreenLayoutProps) => (
  <ErrorBoundary fallback={(retry) => <ErrorFallbackScreen onRetry={retry} />}>
    <Suspense fallback={isTransparentModal(options) ? <LoaderOverlay /> : <LoadingScreen />}>
      {children}
    </Suspense>
  </ErrorBoundary>
);

const LoadingScreen = () => (
  <View style={styles.loadingScreen}>
    <ScreenBackground>
      <LoaderOverlay />
    </ScreenBackground>
  </View>
);

const styles = StyleSheet.create({
  /** Shows this colour instead of black until the background image has loaded. */
  loadingScreen: { flex: 1, backgroundColor: color.background },
});
