import type { Ref } from 'react';
import {
  StyleSheet,
  type TextInput,
  View,
  type StyleProp,
  type TextInputProps,
  type ViewStyle,
} from 'react-native';
import { AppTextInput } from '@/components/ui/text/AppTextInput';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';

type CodeDigitInputProps = Omit<TextInputProps, 'style'> & {
  ref?: Ref<TextInput>;
  containerStyle?: StyleProp<ViewStyle>;
};

export const CodeDigitInput = ({ ref, containerStyle, ...inputProps }: CodeDigitInputProps) => (
  <View style={[styles.box, containerStyle]}>
    <AppTextInput ref={ref} selectTextOnFocus {...inputProps} style={styles.input} />
  </View>
);

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    width: moderateScale(60),
    height: moderateScale(60),
    marginHorizontal: 10,
    borderWidth: 1,
    borderRadius: moderateScale(5),
  },
  input: {
    flex: 1,
    // Without this, browsers don't let the input shrink below its default width.
    minWidth: 0,
    padding: 0,
    color: color.white,
    fontSize: 30,
    ...Typography.FONT_BOLD,
    textAlign: 'center',
    // No outline is needed, because the blinking cursor shows the focus.
    outlineWidth: 0,
  },
});
