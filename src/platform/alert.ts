import { device, type DeviceControls } from './browser/device';
import { askInDialog } from './browser/systemDialog';

type AlertButton = {
  text: string;
  onPress?: () => void;
  style?: 'default' | 'cancel' | 'destructive';
};
export type AlertRequest = {
  title: string;
  message?: string;
  buttons?: AlertButton[];
  /** Whether the back key or a tap outside closes it without an answer; false when absent. */
  cancelable?: boolean;
  /** It has gone without an answer. Android also takes an open alert away when another one comes. */
  onDismiss?: () => void;
};

declare module './browser/device' {
  interface DeviceControls {
    /** Every system alert so far. The one that is open is in the page, with real buttons. */
    alerts: { title: string; message?: string; buttons: string[] }[];
  }
}
const shown: DeviceControls['alerts'] = [];
device.add('alerts', shown);

/** Shows the phone's own alert above everything else. Without buttons it has an "OK". */
export function showAlert({
  title,
  message,
  buttons = [{ text: 'OK' }],
  cancelable = false,
  onDismiss,
}: AlertRequest): void {
  const texts = buttons.map((button) => button.text);
  shown.push({ title, message, buttons: texts });
  void askInDialog({ title, message, buttons: texts, cancelable }).then((pressed) => {
    if (pressed === null) onDismiss?.();
    else buttons[pressed].onPress?.();
  });
}
