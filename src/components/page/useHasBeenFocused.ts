import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';

/** Whether anybody has seen this page yet. Home gets ready before it is opened. */
export function useHasBeenFocused(): boolean {
  const [hasBeen, setHasBeen] = useState(false);
  useFocusEffect(useCallback(() => setHasBeen(true), []));
  return hasBeen;
}
