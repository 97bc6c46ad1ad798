import { useContext, type ReactNode } from 'react';
import { StyleSheet, View, type TextStyle, type ViewStyle } from 'react-native';
import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { platformName } from '@/platform/platformName';
import { useIsOffline } from '@/platform/whenConnected';
import { color } from '@/theme/colors';
import { Typography } from '@/theme/typography';
import { OfflineBanner } from './error/OfflineBanner';

type Edge = 'top' | 'bottom';

export type ScreenFrameProps = {
  children?: ReactNode;
  /** Rendered behind the content, and under the system bars too. */
  background?: ReactNode;
  /**
   * The edges to keep clear of the notch, home indicator and Android's navigation buttons. Pass an empty list if the
   * page takes care of this itself.
   */
  edges?: Edge | readonly Edge[];
  /** False for full-screen videos, which need the whole window and can keep playing for a while when offline. */
  hasOfflineBanner?: boolean;
};

const TOP_AND_BOTTOM: readonly Edge[] = ['top', 'bottom'];

/** On Android, `ScreenHeader` leaves room for a status bar this tall. With a camera cutout, it can be twice as tall. */
const DEFAULT_STATUS_BAR_HEIGHT = 28;

/** Returns how far below the top of the screen a page's content begins. */
export function useTopInset(): number {
  const { top } = useSafeAreaInsets();
  return platformName() === 'ios' ? top : Math.max(0, top - DEFAULT_STATUS_BAR_HEIGHT);
}

/** On tabs, the tab bar takes care of the bottom. */
function useSafeAreaPadding(edges: readonly Edge[]) {
  const topInset = useTopInset();
  const { bottom } = useSafeAreaInsets();
  const isOnTab = useContext(BottomTabBarHeightContext) !== undefined;
  return {
    paddingTop: edges.includes('top') ? topInset : 0,
    paddingBottom: edges.includes('bottom') && !isOnTab ? bottom : 0,
  };
}

/** A screen's safe area and offline banner, without the error boundary of `BaseContainer`. */
export function ScreenFrame({
  children,
  background,
  edges = TOP_AND_BOTTOM,
  hasOfflineBanner = true,
}: ScreenFrameProps) {
  const isOffline = useIsOffline();
  const safeAreaPadding = useSafeAreaPadding([edges].flat());
  return (
    <View style={[styles.frame, safeAreaPadding]}>
      {background}
      <View style={styles.content}>{children}</View>
      {isOffline && hasOfflineBanner && <OfflineBanner />}
    </View>
  );
}

// In browsers, text without a font of its own inherits this one. On phones, views ignore `fontFamily`.
const frame: ViewStyle & Pick<TextStyle, 'fontFamily'> = {
  flex: 1,
  fontFamily: Typography.FONT_FAMILY_REGULAR,
  backgroundColor: color.background,
};

const styles = StyleSheet.create({
  frame,
  // The offline banner is below the content, not over it, so that the last button on a page stays reachable.
  content: { flex: 1 },
});
