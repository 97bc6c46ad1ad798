import { TextInput, type TextInputProps } from 'react-native';
import { LARGEST } from './AppText';

/** A text field with the same font scale limit as `AppText`. */
export const AppTextInput = (field: TextInputProps & { ref?: React.Ref<TextInput> }) => (
  <TextInput maxFontSizeMultiplier={LARGEST} {...field} />
);
