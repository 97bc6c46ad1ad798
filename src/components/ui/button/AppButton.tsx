import type { ReactNode } from 'react';
import {
  StyleSheet,
  View,
  type ImageSourcePropType,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { AppText, type FontStyle } from '../text/AppText';
import { Touchable } from './Touchable';

export type AppButtonProps = {
  text: string;
  onClick: () => void;
  fontStyle?: FontStyle;
  textStyle?: StyleProp<TextStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  /** A disabled button ignores taps, but looks the same. */
  disabled?: boolean;
  /** If the button is one of several choices: whether it is selected. */
  isSelected?: boolean;
  /** Shows the image on the right. */
  icon?: boolean;
  rightIconSource?: ImageSourcePropType;
  rightIconStyle?: StyleProp<ViewStyle>;
  leftIcon?: boolean;
  leftIconPath?: ImageSourcePropType;
  leftIconColor?: string;
  /** Called when the user taps the left image to clear something. Without it, the image is part of the button. */
  onClear?: () => void;
  /** Shows `count` in a circle after the label. */
  badge?: boolean;
  count?: number;
  /** Shown between the left image and the label. */
  children?: ReactNode;
  renderRight?: () => ReactNode;
};

/** Many of these buttons are shorter than a touch target should be. */
const HIT_SLOP = { top: 7, bottom: 7 };

export function AppButton({
  text,
  onClick,
  fontStyle = 'semiBold',
  textStyle,
  buttonStyle,
  disabled = false,
  isSelected,
  icon = false,
  rightIconSource = IMAGES.forwordArrowIcon,
  rightIconStyle,
  leftIcon,
  leftIconPath,
  leftIconColor = color.accent,
  onClear,
  badge,
  count,
  children,
  renderRight,
}: AppButtonProps) {
  const labelStyle = StyleSheet.flatten([styles.label, textStyle]);
  const leftImage = leftIcon && (
    <Image source={leftIconPath} contentFit="contain" tintColor={leftIconColor} style={styles.leftIcon} />
  );
  const hasCustomColor = !!StyleSheet.flatten(buttonStyle)?.backgroundColor;
  const pressProps = { disabled, onPress: onClick };
  const content = (
    <>
      {children}
      <AppText text={text} fontStyle={fontStyle} style={labelStyle} />
      {icon && (
        <View style={[styles.rightIconBox, rightIconStyle]}>
          <Image
            source={rightIconSource}
            contentFit="contain"
            tintColor={String(labelStyle.color)}
            style={styles.rightIcon}
          />
        </View>
      )}
      {badge && (
        <View style={styles.badge}>
          <AppText text={count} fontStyle="medium" style={styles.count} />
        </View>
      )}
      {renderRight?.()}
    </>
  );
  const isClearable = !!(leftIcon && onClear);
  return (
    <Touchable
      {...pressProps}
      isExtraTouchArea={isClearable}
      aria-selected={isSelected}
      hitSlop={HIT_SLOP}
      style={[styles.button, !hasCustomColor && styles.outlined, buttonStyle]}
    >
      {isClearable ? (
        <>
          <Touchable accessibilityLabel="Clear" hitSlop={10} onPress={onClear}>
            {leftImage}
          </Touchable>
          <Touchable {...pressProps} style={styles.content}>
            {content}
          </Touchable>
        </>
      ) : (
        <>
          {leftImage}
          {content}
        </>
      )}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    height: moderateScale(55),
    paddingHorizontal: moderateScale(15),
    borderRadius: moderateScale(5),
    backgroundColor: color.button,
    opacity: 1,
  },
  content: { flexDirection: 'row', alignItems: 'center' },
  // The default button colour is close to the background of most pages.
  outlined: { borderWidth: 1, borderColor: color.fieldBorder },
  label: { color: color.white, fontSize: moderateScale(18) },
  leftIcon: { width: 12, height: 12, marginRight: moderateScale(6) },
  rightIconBox: { marginHorizontal: moderateScale(10) },
  rightIcon: { width: moderateScale(12), height: moderateScale(12) },
  badge: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(16),
    height: moderateScale(16),
    borderRadius: moderateScale(14),
    marginLeft: moderateScale(5),
    backgroundColor: color.badge,
  },
  count: { color: color.white, fontSize: moderateScale(10) },
});
