import { TextInput, type TextInputProps } from 'react-native';
import { MAX_FONT_SCALE } from './AppText';

/** A text field with the same font scale limit as `AppText`. */
export const AppTextInput = (props: TextInputProps & { ref?: React.Ref<TextInput> }) => (
  <TextInput maxFontSizeMultiplier={MAX_FONT_SCALE} {...props} />
);
