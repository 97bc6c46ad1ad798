import { useCallback } from 'react';
import { showAlert } from '@/platform/alert';
import { useOneAtATime } from '@/utils/useOneAtATime';

type Question = { title?: string; message: string; yes: string; no?: string };

/** Asks before something that is not easily taken back. While the question is open or its step runs, it is not asked again. */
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
