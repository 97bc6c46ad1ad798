import type { ReactNode } from 'react';
import { StyleSheet, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type PlayerIconButtonProps = {
  icon?: ImageSourcePropType;
  /** Read by screen readers. */
  label: string;
  onPress: () => void;
  size?: number;
  hitSlop?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A white icon button for use over a video. */
export const PlayerIconButton = ({
  icon,
  label,
  onPress,
  size = moderateScale(28),
  hitSlop = 10,
  style,
  children,
}: PlayerIconButtonProps) => (
  <Touchable accessibilityLabel={label} hitSlop={hitSlop} onPress={onPress} style={[styles.button, style]}>
    {icon && (
      <Image
        source={icon}
        tintColor={color.white}
        contentFit="contain"
        style={{ width: size, height: size }}
      />
    )}
    {children}
  </Touchable>
);

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', padding: moderateScale(4) },
});
