import { useEffect, useRef, useState } from 'react';
import type { TitleRecord } from '@/constants/records';

/** In milliseconds. */
const PROMPT_DURATION = 5000;

/**
 * Manages the prompt that appears after a dislike. The dislike is reported when the prompt closes or moves to another
 * title, but not if the user leaves the tab first.
 */
export function useDislikePrompt(reportDislike: (title: TitleRecord) => void) {
  const [index, setIndex] = useState<number>();
  const dislikedTitle = useRef<TitleRecord>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const close = () => {
    clearTimeout(timer.current);
    timer.current = undefined;
    setIndex(undefined);
    if (dislikedTitle.current) reportDislike(dislikedTitle.current);
    dislikedTitle.current = undefined;
  };
  return {
    /** The prompt's position in the list. Undefined while it is closed. */
    promptIndex: index,
    closePrompt: close,
    /** Another dislike moves the prompt, but doesn't restart its timer. */
    showPrompt(title: TitleRecord, newIndex: number) {
      if (dislikedTitle.current) reportDislike(dislikedTitle.current);
      dislikedTitle.current = title;
      setIndex(newIndex);
      timer.current ??= setTimeout(close, PROMPT_DURATION);
    },
  };
}
