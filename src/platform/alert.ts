import { deviceControls, type DeviceControls } from './browser/device';
import { showSystemDialog } from './browser/systemDialog';

type AlertButton = {
  text: string;
  onPress?: () => void;
  style?: 'default' | 'cancel' | 'destructive';
};
export type AlertOptions = {
  title: string;
  message?: string;
  buttons?: AlertButton[];
  /** Whether the back key or a tap outside dismisses the alert. Defaults to false. */
  cancelable?: boolean;
  /** Called if the alert closes without a tap on a button. Android also dismisses it when another alert is shown. */
  onDismiss?: () => void;
};

declare module './browser/device' {
  interface DeviceControls {
    /** All system alerts shown so far. To answer an open one, tests click its buttons in the DOM. */
    alerts: { title: string; message?: string; buttons: string[] }[];
  }
}
const alerts: DeviceControls['alerts'] = [];
deviceControls.add('alerts', alerts);

export function showAlert({
  title,
  message,
  buttons = [{ text: 'OK' }],
  cancelable = false,
  onDismiss,
}: AlertOptions): void {
  const buttonTexts = buttons.map((button) => button.text);
  alerts.push({ title, message, buttons: buttonTexts });
  void showSystemDialog({ title, message, buttons: buttonTexts, cancelable }).then((buttonIndex) => {
    if (buttonIndex === null) onDismiss?.();
    else buttons[buttonIndex].onPress?.();
  });
}
