import { useCallback, useMemo, useRef } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useKXSSO } from '@/account/KXSSOContext';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { messageOf } from './refusal';

/**
 * Runs a piece of the sign-in under the busy sign, which goes however the run ends. Another page does not show it, and
 * whoever comes back before the end finds it again.
 */
export function useSignOnRun() {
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
    /** For what the phone does by itself, such as reading a code, whatever else is running. */
    async function runBeside(work: () => Promise<void>) {
      const thisRun = {};
      runs.current.add(thisRun);
      showBusySign(true);
      try {
        await work();
      } catch (error) {
        const message = messageOf(error);
        whenInFront(() => showErrorMessage(message));
      }
      runs.current.delete(thisRun);
      if (runs.current.size === 0) showBusySign(false);
    }
    return {
      runBeside,
      /** For a press. A second one can come before the busy sign is drawn, and would send a second code. */
      async run(work: () => Promise<void>) {
        if (runs.current.size === 0) await runBeside(work);
      },
    };
  }, [whenInFront, showBusySign]);
}
