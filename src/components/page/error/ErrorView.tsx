import { useEffect, useEffectEvent } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { connection, onConnectionChange } from '@/platform/network';
import { OopsMessage } from './OopsMessage';
import { TryAgainButton, type TryAgainButtonProps } from './TryAgainButton';

type ErrorViewProps = TryAgainButtonProps & {
  /** The page or sheet is a white one. */
  onWhite?: boolean;
};

/** Stands in place of content that failed to load. What a missing connection has kept away comes by itself. */
export function ErrorView({ onWhite, ...button }: ErrorViewProps) {
  useEffect(() => {
    analyticsTracker.track('Oops_Something_went_wrong');
  }, []);

  const loadAnew = useEffectEvent(() => button.handleTryAgain?.());
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    // The phone may notice only after the failure that the connection is gone.
    let wasOffline = connection().type === 'none';
    const stop = onConnectionChange(({ type }) => {
      // A page that begins to load by itself then takes this view away first.
      if (wasOffline && type !== 'none') timer = setTimeout(() => loadAnew());
      wasOffline = type === 'none';
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, []);

  return (
    <OopsMessage onWhite={onWhite}>
      <TryAgainButton {...button} />
    </OopsMessage>
  );
}
