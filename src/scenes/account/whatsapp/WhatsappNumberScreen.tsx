import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useKXSSO } from '@/account/KXSSOContext';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { AppText } from '@/components/ui/text/AppText';
import { MainButton } from '@/components/ui/button/MainButton';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AuthTextInput } from '../shared/AuthTextInput';
import { parsePhoneNumberInput, usePhoneNumberHint } from '../shared/phoneNumbers';
import { useSendWhatsappAlertsCode } from './useSendWhatsappAlertsCode';

/** Asks guests for the mobile number to send the alerts to. */
export function WhatsappNumberScreen() {
  const { ssoStore } = useKXSSO();
  const [number, setNumber] = useState('');
  usePhoneNumberHint(setNumber);
  const sendCode = useSendWhatsappAlertsCode();
  const isComplete = number.trim().length >= 10;
  const proceed = () => {
    Keyboard.dismiss();
    sendCode(number);
  };
  return (
    <PageContainer hideHeader removeScrollView>
      <ScreenHeader title="Get Alerts on WhatsApp" textTransform="none" />
      <View style={styles.form}>
        <AppText text="Enter your mobile number" style={styles.label} />
        <AuthTextInput
          placeholder="10 Digits Mobile No"
          autoComplete="tel"
          inputMode="tel"
          returnKeyType="done"
          autoFocus
          isMobileNumber
          isRequired
          value={number}
          onChangeText={(text) => setNumber(parsePhoneNumberInput(text))}
          onSubmitEditing={isComplete ? proceed : undefined}
          onClearText={() => setNumber('')}
        />
        <MainButton text="Proceed" isEnabled={isComplete} onPress={proceed} />
      </View>
      {ssoStore.loading && <LoaderOverlay paddingTop />}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  form: { paddingHorizontal: moderateScale(30), paddingTop: moderateScale(30) },
  label: {
    marginBottom: moderateScale(12),
    color: color.softText,
    fontSize: moderateScale(14),
  },
});
