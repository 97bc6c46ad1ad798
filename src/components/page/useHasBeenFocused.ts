import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';

/** Returns true once the page has been in front. This matters on Home, which mounts before the user first sees it. */
export function useHasBeenFocused(): boolean {
  const [hasBeenFocused, setHasBeenFocused] = useState(false);
  useFocusEffect(useCallback(() => setHasBeenFocused(true), []));
  return hasBeenFocused;
}
