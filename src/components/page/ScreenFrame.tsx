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
  /** Lies behind the content, and under the phone's bars as well. */
  background?: ReactNode;
  /** Keeps the content clear of notch, home indicator and Android's keys. None for a page that does so itself. */
  edges?: Edge | readonly Edge[];
  /** False for a film in full screen, which needs the whole window and goes on for a while without a connection. */
  saysOffline?: boolean;
};

const TOP_AND_BOTTOM: readonly Edge[] = ['top', 'bottom'];

/** Headers on Android leave room for a status bar of this height. Those around a camera are up to twice as high. */
const USUAL_STATUS_BAR = 28;

/** How far below the upper edge of the screen a page's content begins. */
export function useRoomAbove(): number {
  const { top } = useSafeAreaInsets();
  return platformName() === 'ios' ? top : Math.max(0, top - USUAL_STATUS_BAR);
}

/** What the phone's own bars would cover. Below a tab is the tab bar, which sees to that side itself. */
function useRoomAround(edges: readonly Edge[]) {
  const roomAbove = useRoomAbove();
  const { bottom } = useSafeAreaInsets();
  const isAboveTabs = useContext(BottomTabBarHeightContext) !== undefined;
  return {
    paddingTop: edges.includes('top') ? roomAbove : 0,
    paddingBottom: edges.includes('bottom') && !isAboveTabs ? bottom : 0,
  };
}

/** A screen's safe area with the offline banner, without the error boundary of `BaseContainer`. */
export function ScreenFrame({
  children,
  background,
  edges = TOP_AND_BOTTOM,
  saysOffline = true,
}: ScreenFrameProps) {
  const offline = useIsOffline();
  const room = useRoomAround([edges].flat());
  return (
    <View style={[styles.frame, room]}>
      {background}
      <View style={styles.content}>{children}</View>
      {offline && saysOffline && <OfflineBanner />}
    </View>
  );
}

// The browser hands the face down to plain texts inside; on phones a box ignores it.
const frame: ViewStyle & Pick<TextStyle, 'fontFamily'> = {
  flex: 1,
  fontFamily: Typography.FONT_FAMILY_REGULAR,
  backgroundColor: color.background,
};

const styles = StyleSheet.create({
  frame,
  // The strip takes its own room: a page's last button stays in reach.
  content: { flex: 1 },
});
