import { useSyncExternalStore, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView, type Edge } from 'react-native-safe-area-context';
import { connection, onConnectionChange } from '@/platform/network';
import { platformName } from '@/platform/platformName';
import { baseStyles } from '@/components/ui/baseStyles';
import { OfflineBanner } from './error/OfflineBanner';

export type ScreenFrameProps = {
  children?: ReactNode;
  /** Keeps the content clear of notch, status bar and home indicator. Only iPhones need it by default. */
  showSafeArea?: boolean;
  edges?: Edge | readonly Edge[];
};

const TOP_AND_BOTTOM: readonly Edge[] = ['top', 'bottom'];
const NO_EDGES: readonly Edge[] = [];

function isOffline(): boolean {
  const { type, isConnected } = connection();
  return type !== 'unknown' && !isConnected;
}

/** A screen's safe area with the offline banner, without the error boundary of `BaseContainer`. */
export function ScreenFrame({
  children,
  showSafeArea = platformName() === 'ios',
  edges = TOP_AND_BOTTOM,
}: ScreenFrameProps) {
  const offline = useSyncExternalStore(onConnectionChange, isOffline);
  return (
    <SafeAreaView style={baseStyles.container} edges={showSafeArea ? [edges].flat() : NO_EDGES}>
      <View style={styles.content}>{children}</View>
      {offline && <OfflineBanner />}
    </SafeAreaView>
  );
}

// The strip takes its own room: a page's last button stays in reach.
const styles = StyleSheet.create({ content: { flex: 1 } });
