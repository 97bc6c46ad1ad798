import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { LabeledToggle } from '@/components/ui/button/LabeledToggle';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type NotificationSectionRowProps = {
  imageIcon: ImageSourcePropType;
  sectionTitle: string;
  description: string;
  dailyNotifications: boolean;
  weeklyNotifications: boolean;
  onPressDaily: () => void;
  onPressWeekly: () => void;
};

export const NotificationSectionRow = ({
  imageIcon,
  sectionTitle,
  description,
  dailyNotifications,
  weeklyNotifications,
  onPressDaily,
  onPressWeekly,
}: NotificationSectionRowProps) => (
  <View style={styles.row}>
    <Image source={imageIcon} tintColor={color.accent} contentFit="contain" style={styles.icon} />
    <View style={styles.column}>
      <AppText text={sectionTitle} fontStyle="semiBold" style={styles.label} />
      <AppText text={description} fontStyle="light" style={styles.description} />
      <View style={styles.switches}>
        <LabeledToggle
          title="Daily"
          accessibilityLabel={`${sectionTitle}, daily`}
          value={dailyNotifications}
          onChangeValue={onPressDaily}
        />
        <LabeledToggle
          title="Weekly"
          accessibilityLabel={`${sectionTitle}, weekly`}
          value={weeklyNotifications}
          onChangeValue={onPressWeekly}
        />
      </View>
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    paddingVertical: moderateScale(20),
    borderTopWidth: 1,
    borderTopColor: color.line,
  },
  icon: { width: moderateScale(22), height: moderateScale(22) },
  column: { flex: 1, marginLeft: moderateScale(14) },
  label: { color: color.white, fontSize: moderateScale(16) },
  description: {
    marginTop: moderateScale(4),
    color: color.softText,
    fontSize: moderateScale(12),
    lineHeight: moderateScale(18),
  },
  switches: { flexDirection: 'row', gap: moderateScale(28), marginTop: moderateScale(16) },
});
