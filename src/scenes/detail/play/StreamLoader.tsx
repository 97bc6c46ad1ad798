import { StyleSheet, View } from 'react-native';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { usePageState } from '../TitlePageContext';

/** Shows that a press on Play or on an episode was heard. In full screen the player has a spinner of its own. */
export function StreamLoader() {
  const isWaiting = usePageState(({ isPlayRequested, isFullScreen }) => isPlayRequested && !isFullScreen);
  if (!isWaiting) return null;
  return (
    // The page below stays in use: another episode can be chosen meanwhile.
    <View style={[StyleSheet.absoluteFill, styles.untouched]}>
      <LoaderOverlay overlay />
    </View>
  );
}

const styles = StyleSheet.create({ untouched: { pointerEvents: 'none' } });
