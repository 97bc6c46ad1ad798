import { useBackKey } from '@/components/page/useBackKey';
import { useAppNavigation } from '@/utils/appNavigation';

/** Makes the phone's back key close the page, wherever the arrow in its header leads. */
export const useHardwareBackGoBack = (): void => useBackKey(useAppNavigation().goBack);
