import { useEffect, useEffectEvent } from 'react';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { TryAgainButton, type TryAgainButtonProps } from '@/components/page/error/TryAgainButton';
import { connection } from '@/platform/network';
import { whenConnected } from '@/platform/whenConnected';

/** In place of the options while the server has sent none. What a missing connection has kept away comes by itself. */
export function NoOptions(retry: TryAgainButtonProps) {
  const load = useEffectEvent(() => retry.handleTryAgain?.());
  useEffect(() => {
    if (connection().type === 'none') return whenConnected(() => load());
  }, []);
  return (
    <EmptyMessage text="Nothing to choose from right now">
      <TryAgainButton {...retry} />
    </EmptyMessage>
  );
}
