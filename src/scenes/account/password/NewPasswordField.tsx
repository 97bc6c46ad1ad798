import { useState } from 'react';
import { StyleSheet, type TextInputProps } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { handelPassword, handleCreatePasswordValidation } from '@/utils/formValidators';
import { AuthTextInput } from '../shared/AuthTextInput';

export function useNewPassword() {
  const [text, setText] = useState('');
  const [errorText, setErrorText] = useState<string | null>(null);
  return {
    text,
    errorText,
    /** Passwords without a lowercase letter are accepted, although `PasswordChecklist` calls them weak. */
    isAccepted: handelPassword(text),
    changeText(typed: string) {
      setText(typed.trim());
      if (!typed.trim()) setErrorText(null);
    },
    validate: () => setErrorText(handleCreatePasswordValidation(text)),
  };
}

type NewPasswordFieldProps = ReturnType<typeof useNewPassword> &
  Pick<TextInputProps, 'placeholder' | 'returnKeyType' | 'onSubmitEditing' | 'submitBehavior'>;

export const NewPasswordField = ({
  text,
  errorText,
  isAccepted: _isAccepted,
  changeText,
  validate,
  ...inputProps
}: NewPasswordFieldProps) => (
  <AuthTextInput
    {...inputProps}
    autoComplete="new-password"
    isPassword
    maxLength={14}
    value={text}
    errorText={errorText}
    onChangeText={changeText}
    onBlur={validate}
  />
);

export const PasswordAdvice = () => (
  <AppText text="Please create a secure password with the criteria below" style={styles.advice} />
);

const styles = StyleSheet.create({
  advice: {
    marginTop: moderateScale(6),
    marginBottom: moderateScale(20),
    color: color.softText,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(21),
    textAlign: 'center',
  },
});
