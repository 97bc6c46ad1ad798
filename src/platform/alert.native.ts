import { Alert } from 'react-native';
import type { AlertRequest } from './alert';

export function showAlert({
  title,
  message,
  buttons = [{ text: 'OK' }],
  cancelable = false,
  onDismiss,
}: AlertRequest): void {
  Alert.alert(title, message, buttons, { cancelable, onDismiss });
}
