import { useCallback, useMemo, useRef } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useKXSSO } from '@/account/KXSSOContext';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { getErrorMessage } from './signInError';

/**
 * Shows the loader while a step of the sign-in is running, however it ends. Other pages don't show it. Users who return
 * before the end see it again.
 */
export function useSignInTask() {
  const { ssoActionDispatch } = useKXSSO();
  const { whenInFront } = useAppNavigation();
  const runs = useRef(new Set<object>());
  const isShown = useRef(false);
  const showBusySign = useCallback(
    (isOn: boolean) => {
      if (isOn !== isShown.current) ssoActionDispatch(isOn ? 'INITIATE_SSO_SIGNIN' : 'ON_SUCCESS_SSO_SIGNIN');
      isShown.current = isOn;
    },
    [ssoActionDispatch],
  );

  useFocusEffect(
    useCallback(() => {
      showBusySign(runs.current.size > 0);
      return () => showBusySign(false);
    }, [showBusySign]),
  );

  return useMemo(() => {
    /** For steps that the phone takes by itself, such as reading a code. Runs even if another step is running. */
    async function runBeside(work: () => Promise<void>) {
      const thisRun = {};
      runs.current.add(thisRun);
      showBusySign(true);
      try {
        await work();
      } catch (error) {
        const message = getErrorMessage(error);
        whenInFront(() => showErrorMessage(message));
      }
      runs.current.delete(thisRun);
      if (runs.current.size === 0) showBusySign(false);
    }
    return {
      runBeside,
      /** For presses. A second one may come before the loader renders, and would send a second code. */
      async run(work: () => Promise<void>) {
        if (runs.current.size === 0) await runBeside(work);
      },
    };
  }, [whenInFront, showBusySign]);
}
