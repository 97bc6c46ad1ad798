import {
  StyleSheet,
  TouchableOpacity,
  type ImageSourcePropType,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';

type IconButtonProps = {
  onPress: () => void;
  source?: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
};

export const IconButton = ({ onPress, source, style, accessibilityLabel = 'Clear' }: IconButtonProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    accessibilityLabel={accessibilityLabel}
    hitSlop={10}
    onPress={onPress}
    style={[styles.button, style]}
  >
    <Image source={source} tintColor={color.accent} contentFit="contain" style={styles.icon} />
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#120A27' },
  icon: { width: 15, height: 15 },
});
