import { useRef } from 'react';
import { Animated, KeyboardAvoidingView, StyleSheet, View, type TextInput } from 'react-native';
import { useKXSSO } from '@/account/KXSSOContext';
import { PageContainer } from '@/components/page/PageContainer';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { AuthTextInput } from './shared/AuthTextInput';
import { parsePhoneNumberInput } from './shared/phoneNumbers';
import { usePersonalDetails } from './usePersonalDetails';

/** Asks the buyer of a plan for their contact details. */
export function PersonalDetailsScreen() {
  const form = usePersonalDetails();
  const { fields, errors, isFree } = form;
  const { ssoStore } = useKXSSO();
  const emailField = useRef<TextInput>(null);
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <PageContainer title="Help us with some details to start your subscription" textTransform="none">
        <View style={[styles.form, ssoStore.loading && styles.loading]}>
          <AppText text={UI_TEXT.yourNumberForLoginText} fontStyle="medium" style={styles.caption} />
          <AuthTextInput
            placeholder="10 Digits Mobile No"
            autoComplete="tel-national"
            inputMode="numeric"
            autoFocus
            isMobileNumber
            isRequired
            value={fields.number}
            errorText={errors.number || null}
            onChangeText={(text) => form.changeNumber(parsePhoneNumberInput(text))}
            onClearText={() => form.changeNumber('')}
          />
          <AppText text={UI_TEXT.recieveAlertsText} fontStyle="medium" style={styles.caption} />
          <AuthTextInput
            ref={emailField}
            placeholder={isFree ? 'Email id' : 'Email id (Optional)'}
            autoComplete="email"
            inputMode="email"
            isRequired={isFree}
            value={fields.email}
            errorText={errors.email || null}
            onFocus={form.stopCountdown}
            onChangeText={form.changeEmail}
            onSubmitEditing={form.canProceed ? form.handleProceedPress : undefined}
          />
          <AuthTextInput
            placeholder={isFree ? 'Your full name' : 'Your full name (Optional)'}
            autoComplete="name"
            autoCapitalize="words"
            isRequired={isFree}
            submitBehavior="submit"
            onSubmitEditing={() => emailField.current?.focus()}
            value={fields.name}
            onFocus={form.stopCountdown}
            onChangeText={form.changeName}
          />
          <AlertsCheckbox isTicked={form.wantsAlerts} onPress={form.toggleAlerts} />
          <ProceedButton
            isEnabled={form.canProceed}
            progress={form.progress}
            onPress={form.handleProceedPress}
          />
        </View>
      </PageContainer>
      {ssoStore.loading && <LoaderOverlay paddingTop />}
    </KeyboardAvoidingView>
  );
}

const AlertsCheckbox = ({ isTicked, onPress }: { isTicked: boolean; onPress: () => void }) => (
  <Touchable
    accessibilityRole="checkbox"
    aria-checked={isTicked}
    accessibilityLabel="I want to get alerts on WhatsApp"
    hitSlop={10}
    onPress={onPress}
    style={styles.alertsCheckbox}
  >
    <Image
      source={isTicked ? IMAGES.active_tick : IMAGES.inactive_tick}
      contentFit="contain"
      style={styles.tick}
    />
    <View style={[styles.alertsLabel, !isTicked && styles.dimmed]}>
      <Image source={IMAGES.whatsappImg} contentFit="contain" style={styles.alertsIcon} />
      <AppText text="I want to get alerts on WhatsApp" style={styles.alertsText} />
    </View>
  </Touchable>
);

type ProceedButtonProps = { isEnabled: boolean; progress: Animated.Value; onPress: () => void };

/** Fills up during a countdown, after which the form submits itself. */
const ProceedButton = ({ isEnabled, progress, onPress }: ProceedButtonProps) => (
  <Touchable
    disabled={!isEnabled}
    onPress={onPress}
    style={[styles.proceedButton, isEnabled && styles.enabledButton]}
  >
    {isEnabled && (
      <Animated.View
        style={[
          styles.progressBar,
          { width: progress.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] }) },
        ]}
      />
    )}
    <AppText
      text="Proceed"
      fontStyle="semiBold"
      style={[styles.proceedText, !isEnabled && styles.disabledProceedText]}
    />
  </Touchable>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.background },
  form: { paddingHorizontal: moderateScale(30), paddingTop: moderateScale(10) },
  loading: { opacity: 0.3 },
  caption: {
    marginBottom: moderateScale(12),
    color: color.softText,
    fontSize: moderateScale(13),
  },
  alertsCheckbox: { flexDirection: 'row', alignItems: 'center', marginTop: moderateScale(8) },
  tick: { width: moderateScale(22), height: moderateScale(22), marginRight: moderateScale(12) },
  alertsLabel: { flexShrink: 1, flexDirection: 'row', alignItems: 'center' },
  dimmed: { opacity: 0.5 },
  alertsIcon: { width: moderateScale(20), height: moderateScale(20) },
  alertsText: {
    flexShrink: 1,
    // The width of two spaces.
    marginLeft: moderateScale(6.145),
    color: color.white,
    fontSize: moderateScale(13),
  },
  proceedButton: {
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    height: moderateScale(50),
    marginTop: moderateScale(28),
    borderRadius: moderateScale(25),
    backgroundColor: color.raisedButton,
  },
  progressBar: { position: 'absolute', top: 0, bottom: 0, left: 0, backgroundColor: color.accent },
  enabledButton: { backgroundColor: '#1FA35A' },
  proceedText: { color: color.black, fontSize: moderateScale(16) },
  disabledProceedText: { color: color.captionText },
});
