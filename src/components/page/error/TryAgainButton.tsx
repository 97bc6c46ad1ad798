import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { trackLoadError } from '@/analytics/analyticsParams';
import { MainButton } from '@/components/ui/button/MainButton';
import { connection, onConnectionChange } from '@/platform/network';
import { moderateScale } from '@/theme/scale';

export type TryAgainButtonProps = {
  /** Names the page's area in the report of a press, such as "homeerror". */
  errorKey: string;
  /** What went wrong, for the same report. */
  reason?: string;
  /** Loads anew what is missing. */
  handleTryAgain?: () => void;
};

/** Stands below what says that something could not be loaded. What a missing connection has kept away comes by itself. */
export function TryAgainButton({ errorKey, reason, handleTryAgain }: TryAgainButtonProps) {
  const loadAnew = useEffectEvent(() => handleTryAgain?.());
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    // The phone may notice only after the failure that the connection is gone.
    let wasOffline = connection().type === 'none';
    const stop = onConnectionChange(({ type }) => {
      // A page that begins to load by itself then takes this button away first.
      if (wasOffline && type !== 'none') timer = setTimeout(() => loadAnew());
      wasOffline = type === 'none';
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, []);

  const press = () => {
    handleTryAgain?.();
    trackLoadError(errorKey, reason);
  };
  return <MainButton isQuiet text="Try Again" onPress={press} style={styles.button} />;
}

const styles = StyleSheet.create({ button: { width: moderateScale(200), maxWidth: '90%' } });
