import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { MainButton } from '@/components/ui/button/MainButton';
import { connection } from '@/platform/network';
import { whenConnected } from '@/platform/whenConnected';
import { moderateScale } from '@/theme/scale';

/** In place of the options while the server has sent none. What a missing connection has kept away comes by itself. */
export function NoOptions({ onTryAgain, onConnected }: { onTryAgain: () => void; onConnected: () => void }) {
  const load = useEffectEvent(onConnected);
  useEffect(() => {
    if (connection().type === 'none') return whenConnected(() => load());
  }, []);
  return (
    <EmptyMessage text="Nothing to choose from right now">
      <MainButton isQuiet text="Try Again" onPress={onTryAgain} style={styles.retry} />
    </EmptyMessage>
  );
}

const styles = StyleSheet.create({
  retry: { width: moderateScale(200) },
});
