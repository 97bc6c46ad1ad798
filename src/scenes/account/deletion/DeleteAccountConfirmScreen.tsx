import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getStoredUserInfo } from '@/account/currentUser';
import { isAutoRenewing } from '@/account/plans/planStatus';
import { useUserPlans } from '@/account/plans/userPlans';
import { isPlanStillLoading, useActivePlan } from '@/account/plans/useActivePlan';
import { AppleBillingNote } from '@/components/plan/AppleBillingNote';
import { Touchable } from '@/components/ui/button/Touchable';
import { useConfirmation } from '@/components/ui/popup/useConfirmation';
import { AppText } from '@/components/ui/text/AppText';
import type { DeletionProductInfo } from '@/constants/records';
import { Image } from '@/platform/Image';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { getPhoneNumberPhrase, sendDeletionCode } from '../code/deletionCode';
import { withoutCountryCode } from '../shared/phoneNumbers';
import { useAccountTask } from '../shared/useAccountTask';
import { DeletionScreenLayout } from './DeletionScreenLayout';
import { Checkbox } from './Checkbox';

/** Shows what the user will lose, and sends a code if they still want to delete the account. */
export function DeleteAccountConfirmScreen() {
  const navigation = useAppNavigation();
  const { selectedItem: reason } = usePageParams<'DeleteAccountConfirm'>();
  const { runUnlessBusy } = useAccountTask();
  const confirm = useConfirmation();
  const plan = useActivePlan();
  const renewingPlans = useUserPlans().filter(isAutoRenewing);
  // Show the billing note even if the user's plan hasn't loaded, because Apple may keep charging for it.
  const isPlanLoading = useSelector(isPlanStillLoading);
  const storedProductInfo = useSelector((state: RootState) => state.userProfileReducer.userInfo.productInfo);
  // The store has an empty array until the information has loaded.
  const productInfo: DeletionProductInfo = Array.isArray(storedProductInfo) ? {} : storedProductInfo;
  const [isTicked, setIsTicked] = useState(false);

  const sendCodeAndContinue = () =>
    runUnlessBusy(async () => {
      await sendDeletionCode(navigation, 'sso__generate_otp');
      navigation.whenVisible(() => {
        const { userNumber, userEmail } = getStoredUserInfo();
        navigation.navigate('DeleteAccountOtp', {
          // Without a number, the code was sent to the email address.
          emailOrPhone: userNumber ? withoutCountryCode(userNumber) : userEmail,
          isMobile: !!userNumber,
          isSubscriptionFlow: false,
          registered: false,
          isManageDevices: false,
          fromDeleteAccount: true,
          selectedItem: reason,
        });
      });
    });

  const handleContinuePress = () => {
    const lastDay = getFormattedDateToDisplay(plan?.expiry, 'DD/MM/YYYY');
    const untilText = lastDay ? ` till ${lastDay}` : '';
    const message = `If you wish to enjoy your subscription${untilText}, signup again${getPhoneNumberPhrase('with')}`;
    confirm({ title: 'Alert', message, confirmLabel: 'OK' }, sendCodeAndContinue);
  };
  return (
    <DeletionScreenLayout canContinue={isTicked} onContinue={handleContinuePress}>
      <AppText text={UI_TEXT.deleteConfirmHeader} fontStyle="semiBold" style={styles.heading} />
      <AppText
        text={plan || isPlanLoading ? productInfo.subscriberText : productInfo.nonSubscriberText}
        style={styles.text}
      />
      {productInfo.products?.map(({ name, logo }) => (
        <View key={name} style={styles.product}>
          <View style={styles.logoFrame}>
            <Image source={{ uri: logo }} contentFit="contain" style={styles.logo} />
          </View>
          <AppText text={name} fontStyle="medium" style={styles.productName} />
        </View>
      ))}
      <AppText text={productInfo.noteText} style={[styles.text, styles.note]} />
      {renewingPlans.map(({ subscription_id, name }) => (
        <AppleBillingNote key={subscription_id} planName={name} style={[styles.text, styles.appleNote]} />
      ))}
      {isPlanLoading && <AppleBillingNote planName="your plan" style={[styles.text, styles.appleNote]} />}
      <AppText text={UI_TEXT.sureText} fontStyle="semiBold" style={styles.question} />
      <Touchable
        accessibilityRole="checkbox"
        accessibilityLabel={UI_TEXT.confirmCheckText}
        aria-checked={isTicked}
        hitSlop={2}
        onPress={() => setIsTicked(!isTicked)}
        style={styles.confirmation}
      >
        <Checkbox isTicked={isTicked} />
        <AppText text={UI_TEXT.confirmCheckText} fontStyle="bold" style={styles.confirmationText} />
      </Touchable>
    </DeletionScreenLayout>
  );
}

const styles = StyleSheet.create({
  heading: {
    marginTop: moderateScale(10),
    marginBottom: moderateScale(12),
    color: color.white,
    fontSize: moderateScale(17),
  },
  text: {
    color: color.softText,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(21),
  },
  product: { flexDirection: 'row', alignItems: 'center', marginTop: moderateScale(14) },
  logoFrame: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(44),
    height: moderateScale(44),
    marginRight: moderateScale(14),
    borderRadius: moderateScale(22),
    backgroundColor: color.white,
  },
  logo: { width: moderateScale(30), height: moderateScale(30), borderRadius: moderateScale(6) },
  productName: { flex: 1, color: color.white, fontSize: moderateScale(15) },
  note: { marginTop: moderateScale(18) },
  appleNote: { marginTop: moderateScale(12), color: color.warning },
  question: { marginTop: moderateScale(22), color: color.white, fontSize: moderateScale(15) },
  confirmation: { flexDirection: 'row', marginTop: moderateScale(14) },
  confirmationText: {
    flex: 1,
    marginLeft: moderateScale(12),
    color: color.white,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(20),
  },
});
