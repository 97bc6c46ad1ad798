import { useEffect, useMemo, useState } from 'react';
import type { TitleRecord } from '@/constants/records';
import { storeFirstLikeDislikeClick } from '@/context-store/deviceFlags';
import { useStableCallback } from '@/utils/useStableCallback';

/** The prompt for the user's first like or dislike. It replaces the title's card. */
export type FirstReaction = { title: TitleRecord; index: number; isDislike: boolean };

const PROMPT_DURATION = 5000;

/** A first dislike counts when its prompt closes, so that the card doesn't vanish before the user has read why. */
export function useFirstReaction(onDislike: (title: TitleRecord) => void) {
  const [prompt, setPrompt] = useState<FirstReaction>();
  const report = useStableCallback(onDislike);

  const steps = useMemo(() => {
    let open: FirstReaction | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const stopTimer = () => clearTimeout(timer);
    const startTimer = () => {
      stopTimer();
      timer = setTimeout(() => {
        end();
        // Remember on the device that the user has seen the prompt.
        void storeFirstLikeDislikeClick('true');
      }, PROMPT_DURATION);
    };
    const end = () => {
      const ended = open;
      open = undefined;
      setPrompt(undefined);
      if (ended?.isDislike) report(ended.title);
    };

    return {
      show(reaction: FirstReaction) {
        end();
        open = reaction;
        setPrompt(reaction);
        startTimer();
      },
      close() {
        end();
        startTimer();
      },
      /** Called for another reaction, or another list. The prompt may then appear again on the next visit. */
      cancel() {
        stopTimer();
        end();
      },
    };
  }, [report]);

  useEffect(() => steps.cancel, [steps]);
  return { prompt, ...steps };
}
