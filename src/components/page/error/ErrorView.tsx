import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { moderateScale } from '@/theme/scale';
import { MainButton } from '@/components/ui/button/MainButton';
import { OopsMessage } from './OopsMessage';

type ErrorViewProps = {
  /** Loads the content anew and reports the retry with `trackErrorEvent`. */
  handleTryAgain?: () => void;
  /** The page or sheet is a white one. */
  onWhite?: boolean;
};

/** Stands in place of content that failed to load. */
export function ErrorView({ handleTryAgain, onWhite }: ErrorViewProps) {
  useEffect(() => {
    analyticsTracker.track('Oops_Something_went_wrong');
  }, []);
  return (
    <OopsMessage onWhite={onWhite}>
      <MainButton isQuiet text="Try Again" onPress={() => handleTryAgain?.()} style={styles.button} />
    </OopsMessage>
  );
}

const styles = StyleSheet.create({ button: { width: moderateScale(200), maxWidth: '90%' } });
