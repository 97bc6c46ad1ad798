import { ScrollView, StyleSheet, View } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { AppText } from '@/components/ui/text/AppText';
import { MainButton } from '@/components/ui/button/MainButton';

/** The message for an empty watchlist: it explains what the list is for, and offers guests an account. */
export function WatchlistGuestPrompt({ isGuest }: { isGuest: boolean }) {
  return (
    <ScrollView alwaysBounceVertical={false} contentContainerStyle={styles.prompt}>
      <Image source={IMAGES.wl_icon} contentFit="contain" style={styles.image} />
      <AppText text={UI_TEXT.renderHeadingsText1} fontStyle="bold" style={styles.tagline} />
      <AppText text={UI_TEXT.renderHeadingsText2} style={styles.text} />
      <AppText text={UI_TEXT.renderHeadingsText3} style={styles.text} />
      {isGuest && <AccountButtons />}
    </ScrollView>
  );
}

function AccountButtons() {
  const navigation = useAppNavigation();
  const openSignIn = (clickEvent: string) => {
    navigation.push('SignInOrRegister', { source: 'Watchlist' });
    analyticsTracker.track(clickEvent, { eventAction: 'watchlist' });
  };
  return (
    <>
      <MainButton
        text={UI_TEXT.createAccount}
        icon
        onPress={() => openSignIn('sso_create_account_cta')}
        style={styles.button}
      />
      <View style={styles.signInLine}>
        <AppText text={`${UI_TEXT.alreadyHaveAccount} `} style={styles.text} />
        <AppText
          text={UI_TEXT.signIn}
          fontStyle="medium"
          style={styles.link}
          textProps={{ accessibilityRole: 'link', onPress: () => openSignIn('sso_signin_cta') }}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  prompt: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: PAGE_MARGIN,
  },
  image: { width: moderateScale(176), height: moderateScale(176), borderRadius: moderateScale(75) },
  tagline: {
    marginVertical: moderateScale(12),
    color: color.white,
    fontSize: moderateScale(26),
    textAlign: 'center',
  },
  text: { color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
  button: { marginTop: moderateScale(28), paddingHorizontal: moderateScale(28) },
  signInLine: { flexDirection: 'row', marginTop: moderateScale(40) },
  link: { color: color.activeText, fontSize: moderateScale(14), textDecorationLine: 'underline' },
});
