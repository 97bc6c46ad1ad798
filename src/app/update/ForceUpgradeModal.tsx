import { StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { BlurModal } from '@/components/ui/popup/BlurModal';
import { config } from '@/platform/config';
import { Image } from '@/platform/Image';
import { openLink } from '@/platform/links';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { logIfBug } from '@/utils/caughtErrors';

type ForceUpgradeModalProps = {
  messageForUpdate?: string;
  /** Whether to show a close button, as for optional updates. */
  cancelable: boolean;
  onPressClose: () => void;
};

const UNSUPPORTED_TEXT =
  'This version of the app is not supported. Please update Strimzo to continue using it.';

const openStorePage = () =>
  openLink(platformName() === 'ios' ? config.APP_STORE_URL : config.PLAY_STORE_URL).catch(logIfBug);

/** Despite its name, this also offers optional updates. */
export const ForceUpgradeModal = (props: ForceUpgradeModalProps) => (
  <BlurModal modalVisible isBlur variant="bare">
    <ForceUpgradeCard {...props} />
  </BlurModal>
);

function ForceUpgradeCard({
  messageForUpdate = UNSUPPORTED_TEXT,
  cancelable,
  onPressClose,
}: ForceUpgradeModalProps) {
  return (
    <View style={styles.card}>
      <Image source={IMAGES.onboardTopBackgroundImage} contentFit="cover" style={StyleSheet.absoluteFill} />
      {cancelable && (
        <Touchable accessibilityLabel="Close" onPress={onPressClose} style={styles.closeButton}>
          <Image source={IMAGES.close_white} contentFit="contain" style={styles.closeIcon} />
        </Touchable>
      )}
      <AppText text={messageForUpdate} fontStyle="medium" style={styles.message} />
      <AppButton
        text="Update Now"
        onClick={openStorePage}
        buttonStyle={styles.updateButton}
        textStyle={styles.updateText}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    width: moderateScale(320),
    paddingHorizontal: moderateScale(16),
    paddingTop: moderateScale(48),
    paddingBottom: moderateScale(28),
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: '#281855',
    borderRadius: moderateScale(12),
    backgroundColor: color.popup,
  },
  closeButton: {
    position: 'absolute',
    top: 0,
    right: 0,
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(40),
    height: moderateScale(40),
    zIndex: 1,
  },
  closeIcon: { width: moderateScale(14), height: moderateScale(14) },
  message: {
    color: color.white,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(21),
    textAlign: 'center',
  },
  updateButton: {
    ...ROUNDED_ENDS,
    height: moderateScale(44),
    marginTop: moderateScale(24),
    backgroundColor: color.badge,
  },
  updateText: { color: color.white, fontSize: moderateScale(15) },
});
