import { useEffect, useMemo, useState } from 'react';
import type { TitleRecord } from '@/constants/records';
import { storeFirstLikeDislikeClick } from '@/context-store/deviceFlags';
import { useStableCallback } from '@/utils/useStableCallback';

export type TitleReaction = { title: TitleRecord; index: number; isDislike: boolean };

const PROMPT_DURATION = 5000;

/**
 * Replaces a title's card with a prompt after the user's first like or dislike. `onDislike` removes the card, so it's
 * only called when the prompt closes.
 */
export function useFirstReactionPrompt(onDislike: (title: TitleRecord) => void) {
  const [promptedReaction, setPromptedReaction] = useState<TitleReaction>();
  const applyDislike = useStableCallback(onDislike);

  const controls = useMemo(() => {
    let currentReaction: TitleReaction | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const stopTimer = () => clearTimeout(timer);
    const startTimer = () => {
      stopTimer();
      timer = setTimeout(() => {
        finishPrompt();
        void storeFirstLikeDislikeClick('true');
      }, PROMPT_DURATION);
    };
    const finishPrompt = () => {
      const previousReaction = currentReaction;
      currentReaction = undefined;
      setPromptedReaction(undefined);
      if (previousReaction?.isDislike) applyDislike(previousReaction.title);
    };

    return {
      show(reaction: TitleReaction) {
        finishPrompt();
        currentReaction = reaction;
        setPromptedReaction(reaction);
        startTimer();
      },
      close() {
        finishPrompt();
        // When the timer ends, it saves that the user has seen the prompt, unless `cancel` stops it first.
        startTimer();
      },
      /** Closes the prompt and applies any dislike, but doesn't save that the user has seen the prompt. */
      cancel() {
        stopTimer();
        finishPrompt();
      },
    };
  }, [applyDislike]);

  useEffect(() => controls.cancel, [controls]);
  return { promptedReaction, ...controls };
}
