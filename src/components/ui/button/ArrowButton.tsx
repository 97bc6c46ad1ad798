import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppButton, leftIconTint, type AppButtonProps } from './AppButton';

type ArrowButtonProps = Omit<AppButtonProps, 'disabled' | 'onClear' | 'renderRight'>;

/** The pink button of the filter bars. Its badge stands for chosen filters, so there is none for 0. */
export const ArrowButton = memo(function ArrowButton({
  leftIcon,
  leftIconPath,
  badge = false,
  count = 0,
  buttonStyle,
  children,
  ...button
}: ArrowButtonProps) {
  return (
    <AppButton
      {...button}
      buttonStyle={[styles.button, buttonStyle]}
      badge={badge && count > 0}
      count={count}
    >
      {leftIcon && (
        <Image
          source={leftIconPath}
          contentFit="contain"
          tintColor={leftIconTint(button.text)}
          style={styles.leftIcon}
        />
      )}
      {children}
    </AppButton>
  );
});

const styles = StyleSheet.create({
  button: { backgroundColor: color.pink },
  leftIcon: { width: 14, height: 14, marginRight: moderateScale(6) },
});
