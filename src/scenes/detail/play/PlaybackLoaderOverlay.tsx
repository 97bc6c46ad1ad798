import { StyleSheet, View } from 'react-native';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { usePageState } from '../TitlePageContext';

/** Shows that the app has received a tap on Play or an episode. In full screen, the player has its own spinner. */
export function PlaybackLoaderOverlay() {
  const isWaiting = usePageState(({ isPlayRequested, isFullScreen }) => isPlayRequested && !isFullScreen);
  if (!isWaiting) return null;
  return (
    // Let touches through, so that the user can still choose another episode.
    <View style={[StyleSheet.absoluteFill, styles.letTouchesThrough]}>
      <LoaderOverlay overlay />
    </View>
  );
}

const styles = StyleSheet.create({ letTouchesThrough: { pointerEvents: 'none' } });
