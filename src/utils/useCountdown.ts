import { useEffect, useState } from 'react';

const after = (seconds: number) => Date.now() + seconds * 1000;

/** Seconds that go by until something may be asked for again. */
export function useCountdown(initially = 0): [secondsLeft: number, start: (seconds: number) => void] {
  const [secondsLeft, setSecondsLeft] = useState(initially);
  const [end, setEnd] = useState(() => after(initially));
  useEffect(() => {
    const timer = setInterval(() => {
      // By the clock, because phones stop timers while somebody looks for the code in another app.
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
