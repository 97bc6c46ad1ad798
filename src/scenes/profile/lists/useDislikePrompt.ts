import { useEffect, useRef, useState } from 'react';
import type { TitleRecord } from '@/constants/records';

const PROMPT_DURATION = 5000;

/** The prompt after a dislike. The dislike is only reported when the prompt closes or moves to another title. */
export function useDislikePrompt(report: (title: TitleRecord) => void) {
  const [place, setPlace] = useState<number>();
  const disliked = useRef<TitleRecord>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const close = () => {
    clearTimeout(timer.current);
    timer.current = undefined;
    setPlace(undefined);
    if (disliked.current) report(disliked.current);
    disliked.current = undefined;
  };
  return {
    /** The prompt's position in the list. Undefined while it is closed. */
    place,
    close,
    /** Another dislike moves the prompt, but doesn't restart its timer. */
    show(title: TitleRecord, newPlace: number) {
      if (disliked.current) report(disliked.current);
      disliked.current = title;
      setPlace(newPlace);
      timer.current ??= setTimeout(close, PROMPT_DURATION);
    },
  };
}
