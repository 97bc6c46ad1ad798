import { StyleSheet } from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppButton, type AppButtonProps } from './AppButton';

type ArrowButtonProps = Omit<AppButtonProps, 'disabled' | 'leftIconColor' | 'onClear' | 'renderRight'>;

/** A pink button, such as "Filter". `icon` adds an arrow. Unlike `AppButton`, it shows no badge if `count` is 0. */
export const ArrowButton = ({
  leftIcon,
  leftIconPath,
  badge,
  count = 0,
  buttonStyle,
  children,
  ...buttonProps
}: ArrowButtonProps) => (
  <AppButton
    {...buttonProps}
    badge={badge && count > 0}
    count={count}
    buttonStyle={[styles.button, buttonStyle]}
  >
    {leftIcon && (
      <Image
        source={leftIconPath}
        contentFit="contain"
        tintColor={buttonProps.text === 'Filter' ? color.black : color.accent}
        style={styles.leftIcon}
      />
    )}
    {children}
  </AppButton>
);

const styles = StyleSheet.create({
  button: { backgroundColor: color.highlight },
  leftIcon: { width: 14, height: 14, marginRight: moderateScale(6) },
});
