import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { AppText } from '@/components/ui/text/AppText';

/** Invites the user to rate titles for better recommendations. Opens the "Me" page, where they can set preferences. */
export function RateToCurateCard({ closeRateToCurate }: { closeRateToCurate: () => void }) {
  const navigation = useAppNavigation();
  return (
    <View style={styles.card}>
      <Touchable onPress={() => navigation.navigate('Settings')} style={styles.invitation}>
        <View style={styles.textColumn}>
          <AppText text={UI_TEXT.rateToCurate} heading="section" fontStyle="bold" style={styles.heading} />
          <AppText text={UI_TEXT.swipeDiscText} style={styles.text} />
        </View>
        <View style={styles.imageColumn}>
          <Image source={IMAGES.rate_to_curate} contentFit="contain" style={styles.image} />
        </View>
      </Touchable>
      <Touchable accessibilityLabel="Close" hitSlop={5} onPress={closeRateToCurate} style={styles.close}>
        <Image source={IMAGES.cancelIconBanner} contentFit="contain" style={styles.closeIcon} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    marginVertical: moderateScale(30),
    marginHorizontal: PAGE_MARGIN,
    borderRadius: moderateScale(8),
    backgroundColor: color.popup,
  },
  invitation: { flexDirection: 'row', alignItems: 'center', height: moderateScale(160) },
  textColumn: { width: '60%', paddingLeft: moderateScale(15) },
  heading: { color: color.white, fontSize: moderateScale(21) },
  text: { marginTop: moderateScale(6), color: color.softText, fontSize: moderateScale(13) },
  imageColumn: { width: '40%', alignItems: 'center' },
  image: { width: moderateScale(100), height: moderateScale(100) },
  close: { position: 'absolute', top: 0, right: 0 },
  closeIcon: { width: moderateScale(34), height: moderateScale(34) },
});
