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
    contentContainerStyle={messageStyles.container}
  >
    <Image source={IMAGES.mobilePopup_Image} contentFit="contain" style={styles.image} />
    <AppText text={SORRY} fontStyle="bold" style={styles.heading} />
    <AppText text={NOTHING_FOUND} style={styles.message} />
    <AppText text={`"${query}"`} fontStyle="bold" numberOfLines={2} style={styles.message} />
    <AppText
      text="Try searching some other keyword to get the best content and suggestions"
      style={[messageStyles.text, styles.advice]}
    />
  </ScrollView>
);

const styles = StyleSheet.create({
  image: { width: moderateScale(110), height: moderateScale(110) },
  heading: { color: color.white, fontSize: moderateScale(24) },
  message: { color: color.white, fontSize: moderateScale(18), textAlign: 'center' },
  advice: { color: color.softText },
});
