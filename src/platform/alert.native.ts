import { Alert } from 'react-native';
import type { AlertOptions } from './alert';

export function showAlert({
  title,
  message,
  buttons = [{ text: 'OK' }],
  cancelable = false,
  onDismiss,
}: AlertOptions): void {
  Alert.alert(title, message, buttons, { cancelable, onDismiss });
}
