import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { isSignedIn } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { refreshPlans } from '@/account/plans/userPlans';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { getLogoRowAccessibilityProps } from '@/components/service/getLogoRowAccessibilityProps';
import { ButtonPair } from '@/components/ui/button/ButtonPair';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { FadeModal } from '@/components/ui/popup/FadeModal';
import { Image } from '@/platform/Image';
import { setFreeTrialModelStatus } from '@/store/actions/user';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';

const shouldShow = () => isSignedIn() && store.getState().userProfileReducer.userInfo.showFreeTrialModel;

/** Congratulates users on their new free pack when they come to the Premium tab. */
export function FreePackActivatedModal() {
  const [isOpen, setIsOpen] = useState(false);
  // Closes on blur and reopens on focus, because a link may open another page before the user has read this.
  useFocusEffect(
    useCallback(() => {
      let isFocused = true;
      // Refresh the plans first. If the pack has expired, that makes `shouldShow` return false.
      if (shouldShow()) void refreshPlans().then(() => isFocused && setIsOpen(shouldShow()));
      return () => {
        isFocused = false;
        setIsOpen(false);
      };
    }, []),
  );

  const close = () => {
    setIsOpen(false);
    store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  };
  return (
    <FadeModal modalVisible={isOpen}>
      <FreePackCard onClose={close} />
    </FadeModal>
  );
}

function FreePackCard({ onClose }: { onClose: () => void }) {
  const navigation = useAppNavigation();
  const { bottom } = useSafeAreaInsets();
  const freePack = useSelector(getPlansOnSale).find(isFreePack);
  const openMyPlan = () => {
    onClose();
    navigation.push('SubscriptionManage', { plan: freePack });
  };
  return (
    <View style={[styles.backdrop, { paddingBottom: bottom }]}>
      <Touchable accessibilityLabel="Close" hitSlop={12} onPress={onClose} style={styles.close}>
        <Image source={IMAGES.closeIcon} contentFit="contain" style={styles.closeIcon} />
      </Touchable>
      <View style={styles.card}>
        <View style={styles.congratulations}>
          <Image source={IMAGES.congatsIcon} contentFit="contain" style={styles.icon} />
          <View style={styles.ribbon}>
            <Image source={IMAGES.congratsBg} contentFit="cover" style={styles.confetti} />
            <AppText text="Congratulations !" fontStyle="bold" style={styles.ribbonText} />
          </View>
        </View>
        <AppText
          text="Your free trial pack is activated successfully!"
          fontStyle="bold"
          style={styles.headline}
        />
        <AppText text={freePack?.description} fontStyle="medium" style={styles.text} />
        <View {...getLogoRowAccessibilityProps(freePack?.providers)} style={styles.services}>
          {freePack?.providers?.map((service) => (
            <ServiceLogo
              key={service._id ?? service.name}
              service={service}
              contentFit="contain"
              style={styles.service}
            />
          ))}
        </View>
        <AppText text={UI_TEXT.alongWiththisText.trim()} fontStyle="medium" style={styles.text} />
        <AppText text="- Enjoy premium video and audio quality" style={styles.text} />
        <AppText
          text="- You can subscribe to any premium plan during your free trial period."
          style={styles.text}
        />
        <AppText text="Sit back, relax and binge on" fontStyle="bold" style={styles.headline} />
        <ButtonPair
          secondary={{ text: 'My Subscription', onPress: openMyPlan }}
          primary={{ text: 'Start Watching', onPress: onClose }}
          style={styles.buttons}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'flex-end',
    backgroundColor: withOpacity(color.black, 0.8),
  },
  close: { position: 'absolute', top: moderateScale(50), right: moderateScale(20) },
  closeIcon: { width: moderateScale(24), height: moderateScale(24) },
  card: {
    gap: moderateScale(8),
    width: '90%',
    marginBottom: moderateScale(20),
    padding: moderateScale(16),
    borderRadius: moderateScale(12),
    backgroundColor: color.white,
  },
  congratulations: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(10) },
  icon: { width: moderateScale(44), height: moderateScale(44) },
  ribbon: { flex: 1, justifyContent: 'center', height: moderateScale(40), paddingLeft: moderateScale(14) },
  // The confetti starts to the right of the text, which would be hard to read on top of it.
  confetti: { ...StyleSheet.absoluteFill, left: moderateScale(160) },
  ribbonText: { color: color.black, fontSize: moderateScale(18) },
  headline: { color: color.black, fontSize: moderateScale(15) },
  text: { color: color.black, fontSize: moderateScale(13) },
  services: { flexDirection: 'row', flexWrap: 'wrap' },
  service: { width: Scale.screenWidth / 4, height: 56 },
  buttons: { marginTop: moderateScale(4) },
});
