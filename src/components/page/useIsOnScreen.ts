import { useEffect, useState } from 'react';

/** Turns true once a person sees what was drawn first, for what can follow it. */
export function useIsOnScreen(): boolean {
  const [isOnScreen, setIsOnScreen] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    // A frame is painted right after its callbacks.
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(() => setIsOnScreen(true));
    });
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, []);
  return isOnScreen;
}
