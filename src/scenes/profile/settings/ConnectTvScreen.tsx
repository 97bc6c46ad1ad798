import { StyleSheet, View } from 'react-native';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { AppText } from '@/components/ui/text/AppText';
import { MainButton } from '@/components/ui/button/MainButton';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';

/** Asks users to sign in before they connect a TV. No page opens this screen yet. */
export function ConnectTvScreen() {
  const { navigate } = useAppNavigation();
  return (
    <PageContainer hideHeader>
      <ScreenHeader title="Connect Your TV" />
      <View style={styles.content}>
        <AppText text="To Connect Your TV" fontStyle="bold" style={styles.heading} />
        <AppText text="Please Log In to your account" style={styles.text} />
        <MainButton text="Sign In" onPress={() => navigate('TVLogin')} style={styles.button} />
      </View>
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', marginTop: moderateScale(120), paddingHorizontal: moderateScale(30) },
  heading: { color: color.white, fontSize: moderateScale(20) },
  text: { marginTop: moderateScale(8), color: color.softText, fontSize: moderateScale(14) },
  button: { alignSelf: 'stretch', marginTop: moderateScale(40) },
});
