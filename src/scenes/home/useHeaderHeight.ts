import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The space for the translucent header above Home's widgets. A carousel at the top extends under the header. */
export const useHeaderHeight = (): number => 70 + useSafeAreaInsets().top;
