import { useEffect, useState } from 'react';

const after = (seconds: number) => Date.now() + seconds * 1000;

/** Counts the seconds down to 0. `start` begins a new countdown. */
export function useCountdown(initially = 0): [secondsLeft: number, start: (seconds: number) => void] {
  const [secondsLeft, setSecondsLeft] = useState(initially);
  const [end, setEnd] = useState(() => after(initially));
  useEffect(() => {
    const timer = setInterval(() => {
      // Based on the clock, because phones pause timers while the user looks for the code in another app.
      const left = Math.max(0, Math.round((end - Date.now()) / 1000));
      setSecondsLeft(left);
      if (left === 0) clearInterval(timer);
    }, 1000);
    return () => clearInterval(timer);
  }, [end]);
  return [
    secondsLeft,
    (seconds) => {
      setSecondsLeft(seconds);
      setEnd(after(seconds));
    },
  ];
}
