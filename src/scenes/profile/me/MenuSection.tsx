import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

export type SettingsMenuRow = { title: string; icon: ImageSourcePropType; onPress: () => void };

type MenuSectionProps = { title: string; rows: SettingsMenuRow[] };

export const MenuSection = ({ title, rows }: MenuSectionProps) => (
  <View style={styles.section}>
    <AppText text={title} fontStyle="bold" style={styles.heading} heading="section" />
    {rows.map((row) => (
      <Touchable key={row.title} onPress={row.onPress} style={styles.row}>
        <Image source={row.icon} tintColor={color.captionText} contentFit="contain" style={styles.icon} />
        <AppText text={row.title} style={styles.rowLabel} />
        <Image source={IMAGES.aroow} tintColor={color.mutedText} contentFit="contain" style={styles.arrow} />
      </Touchable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(28) },
  heading: { paddingBottom: moderateScale(10), color: color.white, fontSize: moderateScale(18) },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: moderateScale(52),
    borderTopWidth: 1,
    borderTopColor: color.line,
  },
  icon: { width: moderateScale(18), height: moderateScale(18) },
  rowLabel: {
    flex: 1,
    marginHorizontal: moderateScale(14),
    color: color.softText,
    fontSize: moderateScale(15),
  },
  arrow: { width: moderateScale(12), height: moderateScale(12) },
});
