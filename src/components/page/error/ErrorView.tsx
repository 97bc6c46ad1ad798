import { useEffect } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { OopsMessage } from './OopsMessage';
import { TryAgainButton, type TryAgainButtonProps } from './TryAgainButton';

type ErrorViewProps = TryAgainButtonProps & {
  /** The page or sheet is a white one. */
  onWhite?: boolean;
};

/** Stands in place of content that failed to load. */
export function ErrorView({ onWhite, ...button }: ErrorViewProps) {
  useEffect(() => {
    analyticsTracker.track('Oops_Something_went_wrong');
  }, []);
  return (
    <OopsMessage onWhite={onWhite}>
      <TryAgainButton {...button} />
    </OopsMessage>
  );
}
