import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The height of the translucent header. Lists start below it, except for those that start with a carousel. */
export const useHeaderHeight = (): number => 70 + useSafeAreaInsets().top;
