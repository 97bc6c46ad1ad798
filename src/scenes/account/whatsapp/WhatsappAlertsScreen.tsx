import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PageContainer } from '@/components/page/PageContainer';
import { ErrorView } from '@/components/page/error/ErrorView';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { SwitchButton } from '@/components/ui/button/SwitchButton';
import { AppText } from '@/components/ui/text/AppText';
import { Loader } from '@/components/ui/loading/Loader';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { logIfBug } from '@/utils/caughtErrors';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';
import { saveWhatsappConsent, fetchWhatsappConsent } from '../code/whatsappConsent';

export function WhatsappAlertsScreen() {
  /** Undefined until loaded. */
  const [isOn, setIsOn] = useState<boolean>();
  const [isBusy, setIsBusy] = useState(true);
  const { whenVisible } = useAppNavigation();
  const runUnlessBusy = useRunUnlessBusy();

  const load = useCallback(() => {
    setIsBusy(true);
    fetchWhatsappConsent()
      .then(setIsOn, logIfBug)
      .finally(() => setIsBusy(false));
  }, []);
  useEffect(load, [load]);

  async function toggleAlerts() {
    setIsBusy(true);
    // An empty client ID stands for the signed-in user.
    if (await saveWhatsappConsent('', !isOn)) setIsOn(!isOn);
    else whenVisible(() => showErrorMessage(SOMETHING_WENT_WRONG));
    setIsBusy(false);
  }
  return (
    <PageContainer hideHeader removeScrollView>
      <ScreenHeader title="WhatsApp Alerts" textTransform="none" />
      <View style={styles.content}>
        {isBusy ? (
          <Loader size={30} />
        ) : isOn === undefined ? (
          <ErrorView errorKey="whatsapperror" handleTryAgain={load} />
        ) : (
          <AlertsSwitch isOn={isOn} onPress={() => void runUnlessBusy(toggleAlerts)} />
        )}
      </View>
    </PageContainer>
  );
}

const AlertsSwitch = ({ isOn, onPress }: { isOn: boolean; onPress: () => void }) => (
  <>
    <Image source={IMAGES.whtsAppIm} contentFit="contain" style={styles.logo} />
    {isOn && (
      <Image source={IMAGES.tick_icon} tintColor={color.accent} contentFit="contain" style={styles.tick} />
    )}
    <AppText
      text={
        isOn ? 'You have already subscribed to WhatsApp alerts' : 'You have unsubscribed from WhatsApp alerts'
      }
      style={styles.status}
    />
    <AppText
      text={isOn ? 'Turn off to unsubscribe WhatsApp alerts' : 'Turn on to subscribe to WhatsApp alerts'}
      style={styles.hint}
    />
    <View style={styles.row}>
      <AppText
        text={isOn ? 'ON' : 'OFF'}
        fontStyle="semiBold"
        style={[styles.switchState, isOn && styles.on]}
      />
      <SwitchButton variant="big" label="WhatsApp alerts" value={isOn} onPress={onPress} />
    </View>
  </>
);

const styles = StyleSheet.create({
  content: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: moderateScale(30),
    paddingBottom: moderateScale(80),
  },
  logo: { width: moderateScale(55), height: moderateScale(55) },
  tick: { width: moderateScale(22), height: moderateScale(22), marginTop: moderateScale(16) },
  status: {
    marginTop: moderateScale(16),
    color: color.white,
    fontSize: moderateScale(18),
    textAlign: 'center',
  },
  hint: {
    marginTop: moderateScale(10),
    color: color.softText,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
  row: { flexDirection: 'row', alignItems: 'center', marginTop: moderateScale(28) },
  switchState: { marginRight: moderateScale(12), color: color.captionText, fontSize: moderateScale(20) },
  on: { color: color.accent },
});
