import { useEffect, useMemo, useState } from 'react';
import type { TitleRecord } from '@/constants/records';
import { storeFirstLikeDislikeClick } from '@/context-store/deviceFlags';
import { useSameFunction } from '@/utils/useSameFunction';

/** The thanks for somebody's first like or dislike. It stands in the place of the title's card. */
export type FirstReaction = { title: TitleRecord; index: number; isDislike: boolean };

const SHOWN_FOR = 5000;

/** A first dislike counts when its prompt closes, so the card does not vanish before the person has read why. */
export function useFirstReaction(onDislike: (title: TitleRecord) => void) {
  const [prompt, setPrompt] = useState<FirstReaction>();
  const report = useSameFunction(onDislike);

  const steps = useMemo(() => {
    let open: FirstReaction | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const stopTimer = () => clearTimeout(timer);
    const startTimer = () => {
      stopTimer();
      timer = setTimeout(() => {
        end();
        // From now on the device knows that the person has seen it.
        void storeFirstLikeDislikeClick('true');
      }, SHOWN_FOR);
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
      /** Another reaction came in between, or another list: the next visit may thank once more. */
      cancel() {
        stopTimer();
        end();
      },
    };
  }, [report]);

  useEffect(() => steps.cancel, [steps]);
  return { prompt, ...steps };
}
