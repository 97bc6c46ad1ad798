import { useCallback } from 'react';
import { showAlert } from '@/platform/alert';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';

type ConfirmationOptions = { title?: string; message: string; confirmLabel: string; cancelLabel?: string };

/**
 * Asks for confirmation before an action that is hard to undo. Ignores further calls while the prompt is open or the
 * action is running.
 */
export function useConfirmation(): (options: ConfirmationOptions, onConfirm: () => Promise<void>) => void {
  const runUnlessBusy = useRunUnlessBusy();
  return useCallback(
    ({ title = '', message, confirmLabel, cancelLabel }, onConfirm) =>
      void runUnlessBusy(
        () =>
          new Promise((resolve) =>
            showAlert({
              title,
              message,
              buttons: [
                ...(cancelLabel
                  ? [{ text: cancelLabel, style: 'cancel' as const, onPress: () => resolve() }]
                  : []),
                { text: confirmLabel, onPress: () => resolve(onConfirm()) },
              ],
              onDismiss: resolve,
            }),
          ),
      ),
    [runUnlessBusy],
  );
}
