import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { AppText } from '@/components/ui/text/AppText';
import { connection } from '@/platform/network';
import { whenConnected } from '@/platform/whenConnected';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

/** In place of the options while the server has sent none. What a missing connection has kept away comes by itself. */
export function NoOptions({ onTryAgain, onConnected }: { onTryAgain: () => void; onConnected: () => void }) {
  const load = useEffectEvent(onConnected);
  useEffect(() => {
    if (connection().type === 'none') return whenConnected(() => load());
  }, []);
  return (
    <View style={styles.box}>
      <AppText text="Nothing to choose from right now" style={styles.text} />
      <AppButton text="Try Again" onClick={onTryAgain} buttonStyle={styles.retry} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { color: color.captionText, fontSize: moderateScale(16) },
  retry: { width: moderateScale(200), marginTop: moderateScale(20) },
});
