import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { connection, onConnectionChange } from '@/platform/network';
import { moderateScale } from '@/theme/scale';
import { MainButton } from '@/components/ui/button/MainButton';
import { OopsMessage } from './OopsMessage';

type ErrorViewProps = {
  /** Loads the content anew and reports the retry with `trackLoadError`. */
  handleTryAgain?: () => void;
  /** The page or sheet is a white one. */
  onWhite?: boolean;
};

/** Stands in place of content that failed to load. What a missing connection has kept away comes by itself. */
export function ErrorView({ handleTryAgain, onWhite }: ErrorViewProps) {
  useEffect(() => {
    analyticsTracker.track('Oops_Something_went_wrong');
  }, []);

  const retry = useEffectEvent(() => handleTryAgain?.());
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    // The phone may notice only after the failure that the connection is gone.
    let wasOffline = connection().type === 'none';
    const stop = onConnectionChange(({ type }) => {
      // A page that begins to load by itself then takes this view away first.
      if (wasOffline && type !== 'none') timer = setTimeout(() => retry());
      wasOffline = type === 'none';
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, []);

  return (
    <OopsMessage onWhite={onWhite}>
      <MainButton isQuiet text="Try Again" onPress={() => handleTryAgain?.()} style={styles.button} />
    </OopsMessage>
  );
}

const styles = StyleSheet.create({ button: { width: moderateScale(200), maxWidth: '90%' } });
