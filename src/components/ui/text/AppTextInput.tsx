import { TextInput, type TextInputProps } from 'react-native';
import { LARGEST } from './AppText';

/** A field whose letters keep to the limit that texts have. */
export const AppTextInput = (field: TextInputProps & { ref?: React.Ref<TextInput> }) => (
  <TextInput maxFontSizeMultiplier={LARGEST} {...field} />
);
