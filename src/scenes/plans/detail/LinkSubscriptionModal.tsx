import { StyleSheet, View } from 'react-native';
import { ButtonPair } from '@/components/ui/button/ButtonPair';
import { AppText } from '@/components/ui/text/AppText';
import { FadeModal } from '@/components/ui/popup/FadeModal';
import { Loader } from '@/components/ui/loading/Loader';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type LinkSubscriptionModalProps = {
  isVisible: boolean;
  isLoader: boolean;
  onSkipPress: () => void;
  onContinuePress: () => void;
};

const REASONS = [
  'We require sign in to provide premium content which is accessible only to subscribe users accross platforms.',
  'Using log in user can access their Strimzo Premium acount across different iOS and non iOS devices.',
];

/**
 * Lets guests sign in before they buy a plan on an iPhone. If they skip this, the plan belongs to this phone's guest
 * account until they sign in.
 */
export const LinkSubscriptionModal = ({
  isVisible,
  isLoader,
  onSkipPress,
  onContinuePress,
}: LinkSubscriptionModalProps) => (
  <FadeModal modalVisible={isVisible}>
    <View style={styles.backdrop}>
      <View style={styles.card}>
        <AppText
          text="Sign in required to link your subscription"
          heading="section"
          fontStyle="bold"
          style={styles.heading}
        />
        {REASONS.map((reason) => (
          <AppText key={reason} text={reason} style={styles.text} />
        ))}
        <View style={styles.loader}>{isLoader && <Loader size={26} />}</View>
        <ButtonPair
          secondary={{ text: 'Skip', onPress: onSkipPress }}
          primary={{ text: 'Continue', onPress: onContinuePress }}
        />
      </View>
    </View>
  </FadeModal>
);

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    justifyContent: 'center',
    padding: moderateScale(20),
    backgroundColor: withOpacity(color.black, 0.7),
  },
  card: {
    gap: moderateScale(10),
    padding: moderateScale(20),
    borderRadius: moderateScale(12),
    backgroundColor: color.white,
  },
  heading: { color: color.black, fontSize: moderateScale(18) },
  text: { color: color.mutedTextOnWhite, fontSize: moderateScale(14), lineHeight: moderateScale(20) },
  loader: { justifyContent: 'center', height: moderateScale(32) },
});
