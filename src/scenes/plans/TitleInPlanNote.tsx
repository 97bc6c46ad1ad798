import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { planCovers } from '@/account/plans/planCoverage';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan, TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

const COLORS = {
  dark: { included: color.accent, missing: color.warning },
  white: { included: color.accentOnWhite, missing: color.errorOnWhite },
};

type TitleInPlanNoteProps = {
  plan: SubscriptionPlan;
  titleToWatch?: TitleRecord;
  colorScheme: keyof typeof COLORS;
  style?: StyleProp<ViewStyle>;
};

/** Tells users, before they pay for a plan, whether it includes the title or match that they want to watch. */
export function TitleInPlanNote({ plan, titleToWatch, colorScheme, style }: TitleInPlanNoteProps) {
  if (!titleToWatch) return null;
  const isIncluded = planCovers(plan, titleToWatch);
  const noteColor = COLORS[colorScheme][isIncluded ? 'included' : 'missing'];
  return (
    <View style={[styles.note, { backgroundColor: withOpacity(noteColor, 0.1) }, style]}>
      <Image
        source={isIncluded ? IMAGES.codeApplied : IMAGES.warningStatus}
        tintColor={noteColor}
        contentFit="contain"
        style={styles.icon}
      />
      <AppText
        text={`${plan.name} ${isIncluded ? 'includes' : 'doesn’t include'} ${titleToWatch.name}.`}
        fontStyle="medium"
        style={[styles.text, { color: noteColor }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(8),
    paddingHorizontal: moderateScale(10),
    paddingVertical: moderateScale(7),
    borderRadius: moderateScale(6),
  },
  icon: { width: moderateScale(16), height: moderateScale(16) },
  text: { flex: 1, fontSize: moderateScale(13), lineHeight: moderateScale(18) },
});
