import { StyleSheet } from 'react-native';
import { reportErrorOrRetry } from '@/analytics/analyticsParams';
import { MainButton } from '@/components/ui/button/MainButton';
import { useAutoRetry } from '@/platform/useLoad';
import { moderateScale } from '@/theme/scale';

export type TryAgainButtonProps = {
  /** Tells analytics where the user tapped the button, such as "homeerror". */
  errorKey: string;
  /** What went wrong, also for analytics. */
  reason?: string;
  handleTryAgain?: () => void;
};

/**
 * The button below a loading error. It also retries automatically when a retry may succeed, for example because the
 * phone is back online. It doesn't retry on a timer, because the button could then disappear just as the user taps it.
 */
export function TryAgainButton({ errorKey, reason, handleTryAgain }: TryAgainButtonProps) {
  useAutoRetry(() => handleTryAgain?.());
  const handlePress = () => {
    handleTryAgain?.();
    reportErrorOrRetry(errorKey, reason);
  };
  return <MainButton isSecondary text="Try Again" onPress={handlePress} style={styles.button} />;
}

const styles = StyleSheet.create({ button: { width: moderateScale(200), maxWidth: '90%' } });
