import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';

/** Returns whether the page has been in front yet. Home mounts before it's first shown. */
export function useHasBeenFocused(): boolean {
  const [hasBeenFocused, setHasBeenFocused] = useState(false);
  useFocusEffect(useCallback(() => setHasBeenFocused(true), []));
  return hasBeenFocused;
}
