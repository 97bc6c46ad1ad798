import { StyleSheet, View } from 'react-native';
import { useIsFocused, useRoute } from '@react-navigation/native';
import { color } from '@/theme/colors';
import { AppText } from '@/components/ui/AppText';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { ScreenHeader } from '@/components/page/ScreenHeader';
import { TAB_NAMES } from '@/constants/routeNames';
import { moderateScale } from '@/theme/scale';

const isTab = (name: string) => (TAB_NAMES as readonly string[]).includes(name);

/** "TVActivationPage" reads "TV Activation". */
const headingOf = (routeName: string) =>
  routeName
    .replace(/(Page|Screen)$/, '')
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replace(/([A-Z])([A-Z][a-z])/g, '$1 $2');

/** Stands in for every page that has a name but no screen yet. */
export function PlaceholderScreen() {
  const { name } = useRoute();
  const isFocused = useIsFocused();
  return (
    <ScreenBackground>
      {/* Only the page on top may take the back key, and a tab has nothing to go back to. */}
      {isFocused && !isTab(name) && <ScreenHeader title={headingOf(name)} iconContainer />}
      <View style={styles.middle}>
        <AppText
          text={isTab(name) ? headingOf(name) : 'Coming soon'}
          fontStyle="bold"
          style={styles.heading}
        />
        <AppText text="We are still building this page." style={styles.text} />
      </View>
    </ScreenBackground>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  heading: { color: color.white, fontSize: moderateScale(20) },
  text: { marginTop: moderateScale(8), color: color.lightPurpleTextColor2, fontSize: moderateScale(14) },
});
