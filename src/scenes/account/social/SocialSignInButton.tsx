import { StyleSheet, type ImageSourcePropType } from 'react-native';
import { IconTextButton } from '@/components/ui/button/IconTextButton';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { signInWithApple, signInWithFacebook, signInWithGoogle } from './socialSignIn';

type SignInProvider = {
  title: string;
  logo: ImageSourcePropType;
  backgroundColor: string;
  borderColor?: string;
  textColor: string;
  signIn: () => Promise<void>;
};

// Each provider prescribes its logo and colours.
const SIGN_IN_PROVIDERS = {
  google: {
    title: 'Sign in with Google',
    logo: IMAGES.gmail_icon,
    backgroundColor: color.white,
    borderColor: '#747775',
    textColor: '#1F1F1F',
    signIn: signInWithGoogle,
  },
  facebook: {
    title: 'Sign in with Facebook',
    logo: IMAGES.facebook_icon,
    backgroundColor: '#0866FF',
    textColor: color.white,
    signIn: signInWithFacebook,
  },
  apple: {
    title: 'Continue with Apple',
    logo: IMAGES.apple_icon,
    backgroundColor: color.white,
    textColor: color.black,
    signIn: signInWithApple,
  },
} satisfies Record<string, SignInProvider>;

type SocialSignInButtonProps = {
  provider: keyof typeof SIGN_IN_PROVIDERS;
  onPress: (signIn: () => Promise<void>) => void;
};

export function SocialSignInButton({ provider, onPress }: SocialSignInButtonProps) {
  const {
    title,
    logo,
    backgroundColor,
    borderColor = backgroundColor,
    textColor,
    signIn,
  }: SignInProvider = SIGN_IN_PROVIDERS[provider];
  return (
    <IconTextButton
      title={title}
      item={{ path: logo }}
      textFont="semiBold"
      onPress={() => onPress(signIn)}
      style={[styles.button, { backgroundColor, borderColor }]}
      imageStyle={styles.logo}
      resizeMode="contain"
      textStyle={[styles.label, { color: textColor }]}
    />
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    height: moderateScale(46),
    borderWidth: 1,
    borderRadius: moderateScale(23),
  },
  logo: { width: moderateScale(34), height: moderateScale(34), marginHorizontal: moderateScale(6) },
  // The right margin equals the logo's width and margins, so that the label is centred.
  label: { flex: 1, marginRight: moderateScale(46), fontSize: moderateScale(13), textAlign: 'center' },
});
