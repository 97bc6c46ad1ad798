import { StyleSheet } from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { Touchable } from './Touchable';

export const ScrollToTopButton = ({ onPress }: { onPress: () => void }) => (
  <Touchable accessibilityLabel="Back to top" hitSlop={2} onPress={onPress} style={styles.button}>
    <Image source={IMAGES.forwordArrowIconforSettings_active} contentFit="contain" style={styles.arrow} />
  </Touchable>
);

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 40,
    height: 40,
    borderRadius: 20,
    backgroundColor: color.raisedButton,
  },
  arrow: { width: 15, height: 15 },
});
