import type { ReactNode } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet, type ScrollViewProps } from 'react-native';
import { useTopInset } from '@/components/page/ScreenFrame';
import { platformName } from '@/platform/platformName';

/** Scrolls a form so that the keyboard doesn't cover it. On Android, the footer moves up with the keyboard. */
export const FormScrollView = ({ footer, ...scrollViewProps }: ScrollViewProps & { footer?: ReactNode }) => (
  // On iPhones, the scroll view itself makes room for the keyboard.
  <KeyboardAvoidingView
    behavior="padding"
    enabled={platformName() === 'android'}
    keyboardVerticalOffset={useTopInset()}
    style={styles.fill}
  >
    <ScrollView
      style={styles.fill}
      automaticallyAdjustKeyboardInsets
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      {...scrollViewProps}
    />
    {footer}
  </KeyboardAvoidingView>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
