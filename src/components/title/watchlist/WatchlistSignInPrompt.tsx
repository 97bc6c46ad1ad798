import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { MainButton } from '@/components/ui/button/MainButton';
import { AppText } from '@/components/ui/text/AppText';

type Reminder = {
  image?: ImageSourcePropType;
  /** An empty heading just adds space above the text. */
  heading?: string;
  text: string;
  details?: string;
  hasArrow: boolean;
};

const SIGN_IN_BENEFIT = 'Sign In and access your watchlist across devices from anywhere!';

const FIRST_REMINDER: Reminder = {
  image: IMAGES.addToWatchSpects_Image,
  text: 'You can add unlimited Movies & Shows to Watchlist',
  details: 'Access your watchlist across devices from anywhere!',
  hasArrow: false,
};
const SECOND_REMINDER: Reminder = {
  image: IMAGES.addToWatchHandFire_Image,
  heading: 'Awesome !',
  text: 'Enjoying adding Movies & Shows to your Watchlist?',
  details: SIGN_IN_BENEFIT,
  hasArrow: true,
};
const REVIEW_REMINDER: Reminder = { heading: '', text: SIGN_IN_BENEFIT, hasArrow: true };

type WatchlistSignInPromptProps = {
  isFirstReminder?: boolean;
  /** Whether the guest has just tried to react or reply to a review. */
  rateThisMovie?: boolean;
  hideModal?: () => void;
};

/** Tells guests what signing in would do for their watchlist. */
export function WatchlistSignInPrompt({
  isFirstReminder,
  rateThisMovie,
  hideModal,
}: WatchlistSignInPromptProps) {
  const navigation = useAppNavigation();
  const { name: source } = useRoute();
  const { image, heading, text, details, hasArrow } = isFirstReminder
    ? FIRST_REMINDER
    : rateThisMovie
      ? REVIEW_REMINDER
      : SECOND_REMINDER;
  const signIn = () => {
    navigation.push('SignInOrRegister', { source });
    hideModal?.();
  };
  return (
    <View style={styles.prompt}>
      {image && <Image source={image} contentFit="contain" style={styles.image} />}
      {heading !== undefined && (
        <AppText text={heading} heading="section" fontStyle="bold" style={styles.heading} />
      )}
      <AppText text={text} fontStyle="medium" style={styles.text} />
      {!!details && <AppText text={details} style={styles.details} />}
      <MainButton text="Sign In" icon={hasArrow} onPress={signIn} style={styles.button} />
      <AppText text="New to Strimzo?  " style={styles.question}>
        <AppText
          text={UI_TEXT.createAccount}
          fontStyle="medium"
          style={styles.link}
          textProps={{ onPress: signIn, accessibilityRole: 'link' }}
        />
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  prompt: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: moderateScale(20) },
  image: { width: moderateScale(80), height: moderateScale(80), marginBottom: moderateScale(14) },
  heading: { color: color.white, fontSize: moderateScale(20), marginBottom: moderateScale(8) },
  text: { color: color.white, fontSize: moderateScale(18), textAlign: 'center' },
  details: {
    marginTop: moderateScale(10),
    color: color.softText,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
  button: { width: moderateScale(173), marginTop: moderateScale(22) },
  question: { marginTop: moderateScale(16), color: color.softText, fontSize: moderateScale(13) },
  link: { color: color.activeText, fontSize: moderateScale(13) },
});
