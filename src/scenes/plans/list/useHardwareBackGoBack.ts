import { useBackKey } from '@/components/page/useBackKey';
import { useAppNavigation } from '@/utils/appNavigation';

/** The phone's back key closes the page, wherever the arrow in its header leads. */
export const useHardwareBackGoBack = (): void => useBackKey(useAppNavigation().goBack);
