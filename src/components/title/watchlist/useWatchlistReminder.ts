import { useState } from 'react';

/** Which of its texts the sign-in prompt of the watchlist shows. */
export function useWatchlistReminder() {
  const [isFirstReminder, setIsFirstReminder] = useState(true);
  return { isFirstReminder, setIsFirstReminder };
}
