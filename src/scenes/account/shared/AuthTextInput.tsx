import { useImperativeHandle, useRef, useState, type Ref } from 'react';
import {
  StyleSheet,
  type TextInput,
  View,
  type StyleProp,
  type TextInputProps,
  type TextStyle,
} from 'react-native';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { AppText, MAX_FONT_SCALE } from '@/components/ui/text/AppText';
import { AppTextInput } from '@/components/ui/text/AppTextInput';
import { AnnouncedText } from '@/components/ui/text/AnnouncedText';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';

type AuthTextInputProps = Omit<TextInputProps, 'style' | 'secureTextEntry'> & {
  ref?: Ref<TextInput>;
  value: string;
  /** Null if the value hasn't been validated yet, "" if it is valid, and otherwise the error message. */
  errorText?: string | null;
  showError?: boolean;
  /** Set this if a banner shows the same error, so that screen readers don't announce it twice. */
  isErrorInBanner?: boolean;
  /** Adds a button that clears the field. */
  onClearText?: () => void;
  isPassword?: boolean;
  /** Shows "+91" before the value. */
  isMobileNumber?: boolean;
  /** Marks the field with an asterisk. */
  isRequired?: boolean;
  /** The style of the typed text. */
  textInput?: StyleProp<TextStyle>;
};

const MAX_PLACEHOLDER_SCALE = 1.1;

const DEFAULT_BORDER = color.fieldBorder;
const FOCUSED_BORDER = '#9A7BD0';
const VALID_BORDER = color.activeText;
const INVALID_BORDER = color.error;

const getBorderColor = (errorText: string | null | undefined, isFocused: boolean) =>
  errorText ? INVALID_BORDER : errorText === '' ? VALID_BORDER : isFocused ? FOCUSED_BORDER : DEFAULT_BORDER;

export function AuthTextInput({
  ref,
  value,
  errorText,
  showError = true,
  isErrorInBanner = false,
  onClearText,
  isPassword = false,
  isMobileNumber = false,
  isRequired = false,
  textInput,
  ...inputProps
}: AuthTextInputProps) {
  const [isHidden, setIsHidden] = useState(isPassword);
  const [isFocused, setIsFocused] = useState(false);
  const input = useRef<TextInput>(null);
  useImperativeHandle(ref, () => input.current!);
  const ErrorLine = isErrorInBanner ? AppText : AnnouncedText;
  return (
    <View>
      <View
        style={[
          styles.box,
          isMobileNumber && styles.mobileBox,
          { borderColor: getBorderColor(errorText, isFocused) },
        ]}
      >
        {isMobileNumber && <AppText text="+91" style={styles.prefix} />}
        {isRequired && <AppText text=" *" style={styles.prefix} />}
        {isMobileNumber && !isRequired && <View style={styles.divider} />}
        <AppTextInput
          ref={input}
          accessibilityLabel={inputProps.placeholder}
          placeholderTextColor={color.placeholderText}
          selectionColor="rgb(51, 51, 51)"
          cursorColor={color.accent}
          underlineColorAndroid="transparent"
          autoCapitalize="none"
          autoCorrect={false}
          // Placeholders already fill the line, so they may only grow a little with the phone's font size.
          maxFontSizeMultiplier={value ? MAX_FONT_SCALE : MAX_PLACEHOLDER_SCALE}
          {...inputProps}
          onFocus={(event) => {
            setIsFocused(true);
            inputProps.onFocus?.(event);
          }}
          onBlur={(event) => {
            setIsFocused(false);
            inputProps.onBlur?.(event);
          }}
          value={value}
          secureTextEntry={isHidden}
          style={[styles.text, textInput]}
        />
        {onClearText && value !== '' && (
          <ActionIconButton
            buttonName="plain"
            accessibilityLabel="Clear"
            source={IMAGES.input_clear_icon}
            onPress={() => {
              onClearText();
              input.current?.focus();
            }}
            style={styles.icon}
            imageStyle={styles.clearImage}
          />
        )}
        {isPassword && (
          <ActionIconButton
            buttonName="plain"
            accessibilityLabel={isHidden ? 'Show password' : 'Hide password'}
            source={isHidden ? IMAGES.hide_password : IMAGES.show_password}
            onPress={() => setIsHidden(!isHidden)}
            style={styles.icon}
            imageStyle={styles.eyeImage}
          />
        )}
      </View>
      {showError && <ErrorLine text={errorText} style={styles.error} />}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(50),
    paddingLeft: moderateScale(21),
    paddingRight: moderateScale(10),
    borderWidth: 1,
    borderRadius: moderateScale(25),
    backgroundColor: color.field,
  },
  mobileBox: { paddingLeft: moderateScale(16) },
  prefix: { color: color.white, fontSize: moderateScale(14) },
  divider: {
    width: 1,
    height: moderateScale(25),
    marginHorizontal: moderateScale(10),
    backgroundColor: DEFAULT_BORDER,
  },
  text: {
    ...Typography.FONT_MEDIUM,
    flex: 1,
    // Without this, browsers don't let the input shrink below its default width.
    minWidth: 0,
    height: '100%',
    paddingHorizontal: moderateScale(8),
    color: color.white,
    fontSize: moderateScale(14),
    // No outline is needed, because the border of the box shows the focus.
    outlineWidth: 0,
  },
  icon: { width: moderateScale(32), height: moderateScale(32) },
  clearImage: { width: moderateScale(16), height: moderateScale(16) },
  eyeImage: { width: moderateScale(20), height: moderateScale(20) },
  error: {
    minHeight: moderateScale(20),
    marginTop: moderateScale(4),
    color: color.error,
    fontSize: moderateScale(12),
    lineHeight: moderateScale(16),
    textAlign: 'center',
  },
});
