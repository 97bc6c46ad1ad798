import { useEffect, useState } from 'react';

const getEndTime = (seconds: number) => Date.now() + seconds * 1000;

export function useCountdown(initialSeconds = 0): [secondsLeft: number, start: (seconds: number) => void] {
  const [secondsLeft, setSecondsLeft] = useState(initialSeconds);
  const [endTime, setEndTime] = useState(() => getEndTime(initialSeconds));
  useEffect(() => {
    const timer = setInterval(() => {
      // Use the clock, because phones pause timers while the user is in another app.
      const remaining = Math.max(0, Math.round((endTime - Date.now()) / 1000));
      setSecondsLeft(remaining);
      if (remaining === 0) clearInterval(timer);
    }, 1000);
    return () => clearInterval(timer);
  }, [endTime]);
  return [
    secondsLeft,
    (seconds) => {
      setSecondsLeft(seconds);
      setEndTime(getEndTime(seconds));
    },
  ];
}
