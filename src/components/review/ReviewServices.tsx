import { StyleSheet, View } from 'react-native';
import type { WhereToWatchEntry } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { AppText } from '@/components/ui/text/AppText';
import { uniqueBy } from '@/utils/values';

/** Shows the first two services that have the title, and how many others there are. */
export function ReviewServices({ watchOptions }: { watchOptions: WhereToWatchEntry[] }) {
  const services = uniqueBy(
    watchOptions.flatMap(({ provider }) => provider ?? []),
    ({ name }) => name,
  );
  return (
    <View style={styles.row}>
      {services.slice(0, 2).map(({ name, logo_url }, index) => (
        <View key={index} style={styles.service}>
          <Image source={logo_url || IMAGES.default_poster_image} contentFit="cover" style={styles.logo} />
          <AppText text={name} numberOfLines={1} style={styles.name} />
        </View>
      ))}
      {services.length > 2 && <AppText text={`+${services.length - 2}`} style={styles.name} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(10) },
  service: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(5), flexShrink: 1 },
  logo: { width: 20, height: 20, borderRadius: 4 },
  name: { flexShrink: 1, color: color.softText, fontSize: moderateScale(11) },
});
