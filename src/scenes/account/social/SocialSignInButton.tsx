import { StyleSheet, type ImageSourcePropType } from 'react-native';
import { IconTextButton } from '@/components/ui/button/IconTextButton';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { signInWithApple, signInWithFacebook, signInWithGoogle } from './socialSignIn';

type Look = { title: string; icon: ImageSourcePropType; iconTint: string; background: string; text: string };

const SERVICES = {
  google: {
    title: 'Sign in with Google',
    icon: IMAGES.gmail_icon,
    iconTint: '#2270EF',
    background: '#2270EF',
    text: color.white,
    signIn: signInWithGoogle,
  },
  facebook: {
    title: 'Sign in with Facebook',
    icon: IMAGES.facebook_icon,
    iconTint: '#3866B8',
    background: '#3866B8',
    text: color.white,
    signIn: signInWithFacebook,
  },
  apple: {
    title: 'Continue with Apple',
    icon: IMAGES.apple_icon,
    iconTint: color.ink,
    background: '#E8E8E8',
    text: color.ink,
    signIn: signInWithApple,
  },
} satisfies Record<string, Look & { signIn: () => Promise<void> }>;

type SocialSignInButtonProps = {
  service: keyof typeof SERVICES;
  /** Gets the function that signs in with this service. */
  onPress: (signIn: () => Promise<void>) => void;
};

export function SocialSignInButton({ service, onPress }: SocialSignInButtonProps) {
  const { title, icon, iconTint, background, text, signIn } = SERVICES[service];
  return (
    <IconTextButton
      title={title}
      item={{ path: icon }}
      textFont="semiBold"
      onPress={() => onPress(signIn)}
      style={[styles.button, { backgroundColor: background }]}
      imageViewStyle={styles.iconCircle}
      imageStyle={styles.icon}
      imageTint={iconTint}
      textStyle={[styles.title, { color: text }]}
    />
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    height: moderateScale(46),
    borderRadius: moderateScale(23),
  },
  iconCircle: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(34),
    height: moderateScale(34),
    margin: moderateScale(6),
    borderRadius: moderateScale(17),
    backgroundColor: color.white,
  },
  icon: { width: moderateScale(20), height: moderateScale(20) },
  // As wide a margin as the icon takes, so that the title stands in the middle of the button.
  title: { flex: 1, marginRight: moderateScale(46), fontSize: moderateScale(13), textAlign: 'center' },
});
