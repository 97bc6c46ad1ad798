import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { refreshPlans } from '@/account/plans/userPlans';
import { PageContainer } from '@/components/page/PageContainer';
import { useBackKey } from '@/components/page/useBackKey';
import { AppText } from '@/components/ui/text/AppText';
import { MainButton } from '@/components/ui/button/MainButton';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { Image } from '@/platform/Image';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';

export function WhatsappThankYouScreen() {
  const navigation = useAppNavigation();
  const [isBusy, setIsBusy] = useState(false);

  /** Opens the initial tab, which the button calls "Home". */
  const openPremium = () => navigation.navigate('MainStack', { screen: 'Premium' });

  async function refreshPlansAndOpenPremium() {
    setIsBusy(true);
    // The user has just signed in, perhaps to an account with plans. So reload the Premium tab and the plans.
    store.dispatch(setSyncSubscriptionScreen(true));
    const plans = await refreshPlans();
    setIsBusy(false);
    navigation.whenVisible(plans ? openPremium : () => showErrorMessage(SOMETHING_WENT_WRONG));
  }
  // The back key must not return to the code page underneath, because its code has already been used. Unlike the
  // button, the key also works offline.
  useBackKey(openPremium);
  return (
    <PageContainer hideHeader containerStyle={styles.content}>
      <Image
        source={IMAGES.Subtraction_successfull}
        tintColor={color.accent}
        contentFit="contain"
        style={styles.icon}
      />
      <AppText text="Thank you for subscribing to alerts through WhatsApp!" style={styles.heading} />
      <AppText
        text="You will soon start receiving Whatsapp alerts and recommendations on the mobile number provided"
        style={styles.text}
      />
      <MainButton
        text="Back To Home"
        onPress={() => void refreshPlansAndOpenPremium()}
        style={styles.button}
      />
      {isBusy && <LoaderOverlay />}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: moderateScale(30),
  },
  icon: { width: moderateScale(68), height: moderateScale(68) },
  heading: {
    marginTop: moderateScale(24),
    color: color.white,
    fontSize: moderateScale(18),
    textAlign: 'center',
  },
  text: {
    marginTop: moderateScale(12),
    color: color.softText,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(20),
    textAlign: 'center',
  },
  button: { alignSelf: 'stretch', marginTop: moderateScale(40) },
});
