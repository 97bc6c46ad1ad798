import { useEffect, useEffectEvent } from 'react';
import { useNavigation } from '@react-navigation/native';
import { onBackKey } from '@/platform/backKey';

/** What the phone's back key does while this page is in front. The pages below stay as they are. */
export function useBackKey(goBack: () => void): void {
  const { isFocused } = useNavigation();
  const press = useEffectEvent(() => {
    if (!isFocused()) return false;
    goBack();
    return true;
  });
  useEffect(() => onBackKey(() => press()), []);
}
