import { StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { AppText } from '@/components/ui/text/AppText';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { composeFeedbackMail } from './feedbackMail';

type FeedbackCardProps = {
  hideModal: () => void;
  /** If set, the card invites the user to report a problem with this title instead of sharing feedback on the app. */
  title?: TitleRecord;
};

const INTRO_TEXT =
  'We are working towards making Strimzo a product that is always at your fingertips. Your feedback is crucial to us ' +
  'to decide which features to build and where we can improve. To help us do our best, please ';

/** Invites the user to write to support. Callers provide the modal around it. */
export function FeedbackCard({ hideModal, title }: FeedbackCardProps) {
  function handleConfirm(): void {
    hideModal();
    void composeFeedbackMail({ title, isProblemReport: !!title });
  }
  const invitation = title ? 'report any problems that you are facing.' : 'share your feedback with us.';
  return (
    <View style={styles.card}>
      <Image source={IMAGES.onboardTopBackgroundImage} contentFit="cover" style={StyleSheet.absoluteFill} />
      <AppText text={INTRO_TEXT + invitation} style={styles.message} />
      <View style={styles.buttons}>
        <AppButton
          text="Not Now"
          fontStyle="medium"
          onClick={hideModal}
          buttonStyle={[styles.button, styles.dismissButton]}
          textStyle={[styles.label, styles.dismissLabel]}
        />
        <AppButton
          text={title ? 'Report a Problem' : 'Share Feedback'}
          fontStyle="medium"
          onClick={handleConfirm}
          buttonStyle={[styles.button, styles.confirmButton]}
          textStyle={[styles.label, styles.confirmLabel]}
        />
      </View>
    </View>
  );
}

const DISMISS_COLOR = color.highlight;

const styles = StyleSheet.create({
  card: {
    width: moderateScale(335),
    maxWidth: '94%',
    padding: moderateScale(20),
    borderWidth: 1,
    borderColor: color.faintBorder,
    borderRadius: moderateScale(10),
    backgroundColor: color.popup,
    overflow: 'hidden',
  },
  message: {
    color: color.white,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(21),
    textAlign: 'center',
  },
  buttons: { flexDirection: 'row', gap: moderateScale(12), marginTop: moderateScale(20) },
  button: {
    ...ROUNDED_ENDS,
    flexGrow: 1,
    height: moderateScale(40),
    paddingHorizontal: moderateScale(8),
    borderWidth: 1,
    backgroundColor: 'transparent',
  },
  dismissButton: { borderColor: DISMISS_COLOR },
  confirmButton: { borderColor: color.activeText },
  label: { fontSize: moderateScale(14) },
  dismissLabel: { color: DISMISS_COLOR },
  confirmLabel: { color: color.activeText },
});
