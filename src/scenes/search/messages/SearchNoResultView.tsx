import { ScrollView, StyleSheet } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { NOTHING_FOUND, SORRY } from '../resultAnnouncement';
import { messageStyles } from './messageStyles';

export const SearchNoResultView = ({ query }: { query: string }) => (
  <ScrollView
    keyboardShouldPersistTaps="handled"
    keyboardDismissMode="on-drag"
    contentContainerStyle={messageStyles.message}
  >
    <Image source={IMAGES.mobilePopup_Image} contentFit="contain" style={styles.picture} />
    <AppText text={SORRY} fontStyle="bold" style={styles.sorry} />
    <AppText text={NOTHING_FOUND} style={styles.about} />
    <AppText text={`"${query}"`} fontStyle="bold" numberOfLines={2} style={styles.about} />
    <AppText
      text="Try searching some other keyword to get the best content and suggestions"
      style={[messageStyles.text, styles.advice]}
    />
  </ScrollView>
);

const styles = StyleSheet.create({
  picture: { width: moderateScale(110), height: moderateScale(110) },
  sorry: { color: color.white, fontSize: moderateScale(24) },
  about: { color: color.white, fontSize: moderateScale(18), textAlign: 'center' },
  advice: { color: color.softText },
});
