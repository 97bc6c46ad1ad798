import { StyleSheet } from 'react-native';
import { trackLoadError } from '@/analytics/analyticsParams';
import { MainButton } from '@/components/ui/button/MainButton';
import { useTryAgain } from '@/platform/useLoad';
import { moderateScale } from '@/theme/scale';

export type TryAgainButtonProps = {
  /** Names the page's area in the report of a press, such as "homeerror". */
  errorKey: string;
  /** What went wrong, for the same report. */
  reason?: string;
  /** Loads anew what is missing. */
  handleTryAgain?: () => void;
};

/**
 * Stands below what says that something could not be loaded. Often it comes without a press, but nothing is tried by the
 * clock: the button would go under somebody's finger.
 */
export function TryAgainButton({ errorKey, reason, handleTryAgain }: TryAgainButtonProps) {
  useTryAgain(() => handleTryAgain?.());
  const press = () => {
    handleTryAgain?.();
    trackLoadError(errorKey, reason);
  };
  return <MainButton isQuiet text="Try Again" onPress={press} style={styles.button} />;
}

const styles = StyleSheet.create({ button: { width: moderateScale(200), maxWidth: '90%' } });
