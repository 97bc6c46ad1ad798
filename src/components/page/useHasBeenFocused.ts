import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';

/** Whether the page has been in front yet. Home mounts before it is first shown. */
export function useHasBeenFocused(): boolean {
  const [hasBeen, setHasBeen] = useState(false);
  useFocusEffect(useCallback(() => setHasBeen(true), []));
  return hasBeen;
}
