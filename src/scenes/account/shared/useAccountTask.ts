import { useCallback, useMemo, useRef } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useKXSSO } from '@/account/KXSSOContext';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { getAccountErrorMessage } from './accountError';

/** Runs the requests of an account page. Shows a loader while they run, and a message if one fails. */
export function useAccountTask() {
  const { ssoActionDispatch } = useKXSSO();
  const { whenVisible } = useAppNavigation();
  const runningTasks = useRef(new Set<object>());
  const isLoaderVisible = useRef(false);
  const setLoaderVisible = useCallback(
    (isVisible: boolean) => {
      if (isVisible !== isLoaderVisible.current)
        ssoActionDispatch(isVisible ? 'INITIATE_SSO_SIGNIN' : 'ON_SUCCESS_SSO_SIGNIN');
      isLoaderVisible.current = isVisible;
    },
    [ssoActionDispatch],
  );

  // All account pages share the loader's state, so only the page in front may set it.
  useFocusEffect(
    useCallback(() => {
      setLoaderVisible(runningTasks.current.size > 0);
      return () => setLoaderVisible(false);
    }, [setLoaderVisible]),
  );

  return useMemo(() => {
    /** Runs a task even if another one is running, for example to submit a code from a text message. */
    async function runConcurrently(task: () => Promise<void>) {
      const taskKey = {};
      runningTasks.current.add(taskKey);
      setLoaderVisible(true);
      try {
        await task();
      } catch (error) {
        const message = getAccountErrorMessage(error);
        whenVisible(() => showErrorMessage(message));
      }
      runningTasks.current.delete(taskKey);
      if (runningTasks.current.size === 0) setLoaderVisible(false);
    }
    return {
      runConcurrently,
      /** Runs a task unless another one is running. A double tap, for example, must not send two codes. */
      async runUnlessBusy(task: () => Promise<void>) {
        if (runningTasks.current.size === 0) await runConcurrently(task);
      },
    };
  }, [whenVisible, setLoaderVisible]);
}
