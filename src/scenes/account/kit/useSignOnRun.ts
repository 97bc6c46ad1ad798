import { useCallback, useMemo, useRef } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import type { SsoAnswer, SsoResult } from '@/api/signOnClient';
import { useKXSSO } from '@/account/KXSSOContext';
import { showErrorMessage } from '@/utils/flashMessages';

export const SOMETHING_WENT_WRONG = 'Oops! Something went wrong. Please try again later.';

/** Ends a run. The message is for the person; without one they hear that something went wrong. */
export class Refusal extends Error {}

/** The answer, when the sign-on service has agreed. Otherwise the run ends here, with the service's own words. */
export function agreed({ data: answer }: SsoResult): SsoAnswer {
  if (answer?.data.success) return answer;
  throw new Refusal(answer?.data.message?.text);
}

/** What to tell the person. Other errors are written for developers. */
export const messageOf = (error: unknown): string =>
  (error instanceof Refusal && error.message) || SOMETHING_WENT_WRONG;

/**
 * Runs a piece of the sign-in under the busy sign, which goes however the run ends, and also when the person leaves the
 * page meanwhile. `isInFront` tells a run whether they are still there to be led on.
 */
export function useSignOnRun() {
  const { ssoActionDispatch } = useKXSSO();
  const isInFront = useRef(false);
  const runs = useRef(new Set<object>());

  useFocusEffect(
    useCallback(() => {
      const underWay = runs.current;
      isInFront.current = true;
      return () => {
        isInFront.current = false;
        if (underWay.size > 0) ssoActionDispatch('ON_FAILURE_SSO_SIGNIN');
        underWay.clear();
      };
    }, [ssoActionDispatch]),
  );

  return useMemo(
    () => ({
      isInFront: () => isInFront.current,
      async run(work: () => Promise<void>, onRefusal: (message: string) => void = showErrorMessage) {
        const thisRun = {};
        runs.current.add(thisRun);
        ssoActionDispatch('INITIATE_SSO_SIGNIN');
        try {
          await work();
        } catch (error) {
          if (isInFront.current) onRefusal(messageOf(error));
        }
        if (runs.current.delete(thisRun) && runs.current.size === 0)
          ssoActionDispatch('ON_SUCCESS_SSO_SIGNIN');
      },
    }),
    [ssoActionDispatch],
  );
}
