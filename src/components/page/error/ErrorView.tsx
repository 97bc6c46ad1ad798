import { useEffect } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { OopsMessage } from './OopsMessage';
import { TryAgainButton, type TryAgainButtonProps } from './TryAgainButton';

type ErrorViewProps = TryAgainButtonProps & {
  isOnWhite?: boolean;
};

/** Replaces content that failed to load. */
export function ErrorView({ isOnWhite, ...buttonProps }: ErrorViewProps) {
  useEffect(() => {
    analyticsTracker.track('Oops_Something_went_wrong');
  }, []);
  return (
    <OopsMessage isOnWhite={isOnWhite}>
      <TryAgainButton {...buttonProps} />
    </OopsMessage>
  );
}
