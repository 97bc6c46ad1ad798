import { useCallback, useMemo, useRef } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useKXSSO } from '@/account/KXSSOContext';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { messageOf } from './refusal';

/**
 * Runs a piece of the sign-in under the busy sign, which goes however the run ends, and also when the person leaves the
 * page meanwhile. `isInFront` tells a run whether they are still there to be led on.
 */
export function useSignOnRun() {
  const { ssoActionDispatch } = useKXSSO();
  const { isFocused: isInFront } = useAppNavigation();
  const runs = useRef(new Set<object>());

  useFocusEffect(
    useCallback(() => {
      const underWay = runs.current;
      return () => {
        if (underWay.size > 0) ssoActionDispatch('ON_FAILURE_SSO_SIGNIN');
        underWay.clear();
      };
    }, [ssoActionDispatch]),
  );

  return useMemo(() => {
    /** For what the phone does by itself, such as reading a code, whatever else is running. */
    async function runBeside(work: () => Promise<void>) {
      const thisRun = {};
      runs.current.add(thisRun);
      ssoActionDispatch('INITIATE_SSO_SIGNIN');
      try {
        await work();
      } catch (error) {
        if (isInFront()) showErrorMessage(messageOf(error));
      }
      if (runs.current.delete(thisRun) && runs.current.size === 0) ssoActionDispatch('ON_SUCCESS_SSO_SIGNIN');
    }
    return {
      isInFront,
      runBeside,
      /** For a press. A second one can come before the busy sign is drawn, and would send a second code. */
      async run(work: () => Promise<void>) {
        if (runs.current.size === 0) await runBeside(work);
      },
    };
  }, [isInFront, ssoActionDispatch]);
}
