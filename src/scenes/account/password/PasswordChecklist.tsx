import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import {
  handelPassword,
  isCapital,
  isLowerCase,
  isNumber,
  isPasswordValid,
  isSpecialCharacters,
} from '@/utils/formValidators';
import { getPasswordStrength } from './passwordStrength';

const RULES = [
  { label: UI_TEXT.passwordRule1, isMet: isPasswordValid },
  { label: UI_TEXT.passwordRule2, isMet: isSpecialCharacters },
  { label: UI_TEXT.passwordRule3, isMet: isCapital },
  { label: UI_TEXT.passwordRule4, isMet: isNumber },
  { label: UI_TEXT.passwordRule5, isMet: isLowerCase },
];

/** Shows which rules a password meets, and how strong it is. The pages decide whether to accept it. */
export function PasswordChecklist({ text = '' }: { text?: string }) {
  const strength = getPasswordStrength({
    metRuleCount: RULES.filter(({ isMet }) => isMet(text)).length,
    isAccepted: handelPassword(text),
  });
  return (
    <View style={styles.checklist}>
      <View style={styles.rules}>
        {RULES.map(({ label, isMet }) => (
          <Rule key={label} label={label} isMet={isMet(text)} />
        ))}
      </View>
      <AppText text={strength.text} fontStyle="medium" style={styles.strength} />
      <View style={styles.track}>
        <View style={[styles.bar, { width: strength.width, backgroundColor: strength.color }]} />
      </View>
    </View>
  );
}

const Rule = ({ label, isMet }: { label: string; isMet: boolean }) => (
  <View accessible accessibilityLabel={isMet ? `${label}, met` : label} style={styles.rule}>
    <Image
      source={isMet ? IMAGES.active_tick : IMAGES.inactive_tick}
      contentFit="contain"
      style={styles.tick}
    />
    <AppText text={label} style={[styles.label, isMet && styles.met]} />
  </View>
);

const styles = StyleSheet.create({
  checklist: { marginTop: moderateScale(8) },
  rules: { flexDirection: 'row', flexWrap: 'wrap', rowGap: moderateScale(10) },
  rule: { flexDirection: 'row', alignItems: 'center', width: '50%' },
  tick: { width: moderateScale(14), height: moderateScale(14), marginRight: moderateScale(6) },
  label: { flexShrink: 1, color: color.captionText, fontSize: moderateScale(11) },
  met: { color: color.activeText },
  strength: {
    marginTop: moderateScale(18),
    marginBottom: moderateScale(8),
    color: color.white,
    fontSize: moderateScale(12),
  },
  track: {
    overflow: 'hidden',
    height: moderateScale(5),
    borderRadius: moderateScale(3),
    backgroundColor: withOpacity(color.captionText, 0.15),
  },
  bar: { height: '100%', borderRadius: moderateScale(3) },
});
