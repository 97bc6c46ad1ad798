import { useBackKey } from '@/components/page/useBackKey';
import { useAppNavigation } from '@/utils/appNavigation';

/** Makes the phone's back key return to the previous page, even if the header's back button leads elsewhere. */
export const useHardwareBackGoBack = (): void => useBackKey(useAppNavigation().goBack);
