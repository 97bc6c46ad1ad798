import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, type TextInput, View } from 'react-native';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { LightTextButton } from '@/components/ui/button/LightTextButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppTextInput } from '@/components/ui/text/AppTextInput';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';

// Tapping a button in the bar may blur the field. Delay the new layout, so that the button doesn't move before it is
// released.
const BLUR_DELAY = 200;

type SearchBarProps = {
  value: string;
  onChangeText: (text: string) => void;
  onClear: () => void;
  /** Called when the user presses the keyboard's search key, or taps the icon in the empty field. */
  onSubmit: () => void;
  onFocusChange: (isFocused: boolean) => void;
  onMicPress: () => void;
};

export function SearchBar({
  value,
  onChangeText,
  onClear,
  onSubmit,
  onFocusChange,
  onMicPress,
}: SearchBarProps) {
  const field = useRef<TextInput>(null);
  const [isFocused, setIsFocused] = useState(false);
  const blurTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  return (
    <View style={styles.row}>
      <View style={[styles.field, isFocused && styles.focusedField]}>
        {!value && (
          <Touchable isExtraTouchArea aria-hidden hitSlop={14} onPress={onSubmit}>
            <Image
              source={IMAGES.search}
              contentFit="contain"
              tintColor="#6A5E81"
              style={styles.searchIcon}
            />
          </Touchable>
        )}
        <AppTextInput
          ref={field}
          value={value}
          onChangeText={onChangeText}
          onFocus={() => {
            clearTimeout(blurTimer.current);
            setIsFocused(true);
            onFocusChange(true);
          }}
          onBlur={() => {
            blurTimer.current = setTimeout(() => setIsFocused(false), BLUR_DELAY);
            onFocusChange(false);
          }}
          onSubmitEditing={onSubmit}
          accessibilityLabel="Search"
          placeholder={isFocused ? '' : 'Search Movies, Shows, Cast, Crew, Stories..'}
          placeholderTextColor={color.placeholderText}
          // Don't scale the placeholder with the phone's font size, because it already fills its line.
          allowFontScaling={isFocused || value !== ''}
          inputMode="search"
          returnKeyType="search"
          autoCorrect={false}
          style={[styles.input, !value && !isFocused && styles.inputWithPlaceholder]}
        />
        {value ? (
          <ActionIconButton
            buttonName="plain"
            accessibilityLabel="Clear the text"
            source={IMAGES.search_clearIcon}
            onPress={() => {
              onClear();
              field.current?.focus();
            }}
            style={styles.clearButton}
          />
        ) : (
          <Touchable
            accessibilityLabel="Search by voice"
            hitSlop={8}
            onPress={onMicPress}
            style={styles.micButton}
          >
            <Image source={IMAGES.micIconBig} contentFit="contain" tintColor="black" style={styles.micIcon} />
          </Touchable>
        )}
      </View>
      {isFocused && (
        <LightTextButton
          title={UI_TEXT.cancel}
          fontStyle="semiBold"
          onPress={() => Keyboard.dismiss()}
          style={styles.cancelButton}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(10),
    marginTop: moderateScale(15),
    marginBottom: moderateScale(9),
    marginHorizontal: PAGE_MARGIN,
  },
  field: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(47),
    paddingHorizontal: moderateScale(8),
    borderWidth: 1,
    borderColor: color.line,
    borderRadius: moderateScale(6),
    backgroundColor: color.field,
  },
  focusedField: { borderColor: color.activeText },
  input: {
    ...Typography.FONT_REGULAR,
    flex: 1,
    minWidth: 0,
    height: '100%',
    paddingHorizontal: moderateScale(11),
    color: color.white,
    fontSize: moderateScale(14),
    outlineWidth: 0,
  },
  searchIcon: { width: moderateScale(16), height: moderateScale(16) },
  inputWithPlaceholder: { paddingRight: 0, fontSize: moderateScale(12.5) },
  clearButton: { width: moderateScale(20), height: moderateScale(20), marginRight: moderateScale(4) },
  micButton: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(30),
    height: moderateScale(30),
    marginRight: moderateScale(4),
    borderRadius: moderateScale(6),
    backgroundColor: color.activeText,
  },
  micIcon: { width: moderateScale(12), height: moderateScale(20) },
  cancelButton: { color: color.mutedText, fontSize: moderateScale(12) },
});
