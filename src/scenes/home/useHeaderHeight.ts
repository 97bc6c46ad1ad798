import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Returns how much of a list the translucent header covers, if the list doesn't start with a picture. */
export const useHeaderHeight = (): number => 70 + useSafeAreaInsets().top;
