import { useCallback } from 'react';
import { showAlert } from '@/platform/alert';
import { useOneAtATime } from '@/utils/useOneAtATime';

type Question = { title?: string; message: string; yes: string; no?: string };

/**
 * Asks for confirmation before a step that is hard to undo. Ignores further calls while the question is open or the
 * step is running.
 */
export function useQuestion(): (question: Question, onYes: () => Promise<void>) => void {
  const oneAtATime = useOneAtATime();
  return useCallback(
    ({ title = '', message, yes, no }, onYes) =>
      void oneAtATime(
        () =>
          new Promise((resolve) =>
            showAlert({
              title,
              message,
              buttons: [
                ...(no ? [{ text: no, style: 'cancel' as const, onPress: () => resolve() }] : []),
                { text: yes, onPress: () => resolve(onYes()) },
              ],
              onDismiss: resolve,
            }),
          ),
      ),
    [oneAtATime],
  );
}
