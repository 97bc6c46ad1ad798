import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** What the translucent header covers of a list that does not start with a picture. */
export const useHeaderRoom = (): number => 70 + useSafeAreaInsets().top;
