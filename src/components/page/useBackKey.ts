import { useEffect, useEffectEvent } from 'react';
import { useNavigation } from '@react-navigation/native';
import { onBackKey } from '@/platform/backKey';

/** Handles the phone's back key while this page is in front. */
export function useBackKey(onBack: () => void): void {
  const { isFocused } = useNavigation();
  const handlePress = useEffectEvent(() => {
    if (!isFocused()) return false;
    onBack();
    return true;
  });
  useEffect(() => onBackKey(() => handlePress()), []);
}
