import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { planIncludes } from '@/account/plans/watching';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan, TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

const TONES = {
  dark: { plays: color.accent, lacks: color.warning },
  white: { plays: color.accentOnWhite, lacks: color.errorOnWhite },
};

type TitleInPlanNoteProps = {
  plan: SubscriptionPlan;
  /** The title or match that the user wants to watch, if any. */
  title?: TitleRecord;
  colorScheme: keyof typeof TONES;
  style?: StyleProp<ViewStyle>;
};

/** Tells users whether the plan plays what they want to watch, before they pay for it. */
export function TitleInPlanNote({ plan, title, colorScheme, style }: TitleInPlanNoteProps) {
  if (!title) return null;
  const fits = planIncludes(plan, title);
  const tone = TONES[colorScheme][fits ? 'plays' : 'lacks'];
  return (
    <View style={[styles.mark, { backgroundColor: withOpacity(tone, 0.1) }, style]}>
      <Image
        source={fits ? IMAGES.codeApplied : IMAGES.warningStatus}
        tintColor={tone}
        contentFit="contain"
        style={styles.sign}
      />
      <AppText
        text={`${plan.name} ${fits ? 'includes' : 'doesn’t include'} ${title.name}.`}
        fontStyle="medium"
        style={[styles.text, { color: tone }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  mark: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(8),
    paddingHorizontal: moderateScale(10),
    paddingVertical: moderateScale(7),
    borderRadius: moderateScale(6),
  },
  sign: { width: moderateScale(16), height: moderateScale(16) },
  text: { flex: 1, fontSize: moderateScale(13), lineHeight: moderateScale(18) },
});
