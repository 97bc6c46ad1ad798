import { StyleSheet, View } from 'react-native';
import { useIsSignedIn } from '@/account/currentUser';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { AppText } from '@/components/ui/text/AppText';
import { HomeTopBar } from './HomeTopBar';

export function MainHeaderTitle({ route = '' }: { route?: string }) {
  const navigation = useAppNavigation();
  const isSignedIn = useIsSignedIn();

  const headings: Record<string, string | undefined> = {
    Search: UI_TEXT.search,
    ForYou: UI_TEXT.recommendedJustForYou,
    // The spaces separate the heading from the back arrow.
    New: `  ${UI_TEXT.newReleases}`,
    Profile: isSignedIn ? UI_TEXT.profile : UI_TEXT.signinRegister,
    Watchlist: UI_TEXT.watchlist,
  };
  const heading = headings[route];
  // There is no page to go back to if a link started the app on this tab.
  const goBack = () => (navigation.canGoBack() ? navigation.goBack() : navigation.navigate('HomeScreen'));
  if (!heading) return <HomeTopBar />;

  return (
    <View style={styles.row}>
      {route === 'New' && (
        <Touchable accessibilityLabel="Back" hitSlop={12} onPress={goBack}>
          <Image source={IMAGES.backward_arrow} contentFit="contain" style={styles.back} />
        </Touchable>
      )}
      <AppText
        text={heading}
        fontStyle="semiBold"
        style={[styles.heading, route === 'ForYou' && styles.wideHeading]}
        heading="page"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  back: { width: 18, height: 18 },
  heading: { color: color.white, fontSize: moderateScale(18) },
  wideHeading: { width: '90%' },
});
