import { StyleSheet, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { Touchable } from './Touchable';

type IconButtonProps = {
  onPress: () => void;
  source?: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
};

/** A small green icon on a dark button. */
export const IconButton = ({ onPress, source, style, accessibilityLabel = 'Clear' }: IconButtonProps) => (
  <Touchable
    accessibilityLabel={accessibilityLabel}
    hitSlop={13}
    onPress={onPress}
    style={[styles.button, style]}
  >
    <Image source={source} tintColor={color.accent} contentFit="contain" style={styles.icon} />
  </Touchable>
);

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', backgroundColor: color.card },
  icon: { width: 15, height: 15 },
});
