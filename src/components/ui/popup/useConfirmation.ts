import { useCallback } from 'react';
import { showAlert } from '@/platform/alert';
import { useOneAtATime } from '@/utils/useOneAtATime';

type Confirmation = { title?: string; message: string; confirmLabel: string; cancelLabel?: string };

/**
 * Asks for confirmation before a step that is hard to undo. Ignores further calls while the question is open or the
 * step is running.
 */
export function useConfirmation(): (question: Confirmation, onYes: () => Promise<void>) => void {
  const oneAtATime = useOneAtATime();
  return useCallback(
    ({ title = '', message, confirmLabel, cancelLabel }, onYes) =>
      void oneAtATime(
        () =>
          new Promise((resolve) =>
            showAlert({
              title,
              message,
              buttons: [
                ...(cancelLabel
                  ? [{ text: cancelLabel, style: 'cancel' as const, onPress: () => resolve() }]
                  : []),
                { text: confirmLabel, onPress: () => resolve(onYes()) },
              ],
              onDismiss: resolve,
            }),
          ),
      ),
    [oneAtATime],
  );
}
