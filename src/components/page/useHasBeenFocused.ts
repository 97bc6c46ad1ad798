import { useEffect, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';

/** Whether anybody has seen this page yet. Home gets ready before it is opened. */
export function useHasBeenFocused(): boolean {
  const isFocused = useIsFocused();
  const [hasBeen, setHasBeen] = useState(isFocused);
  useEffect(() => {
    if (isFocused) setHasBeen(true);
  }, [isFocused]);
  return hasBeen;
}
