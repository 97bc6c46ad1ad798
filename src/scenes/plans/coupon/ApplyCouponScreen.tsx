import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { WhitePage } from '../WhitePage';
import { AppText } from '@/components/ui/text/AppText';
import { AppTextInput } from '@/components/ui/text/AppTextInput';
import { AnnouncedText } from '@/components/ui/text/AnnouncedText';
import { Loader } from '@/components/ui/loading/Loader';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { toAsciiDigits } from '@/utils/digits';
import { showSuccessMessage } from '@/utils/flashMessages';
import { applyCoupon } from './coupon';

/** Applies a coupon code to a plan, and returns to the plan if the code is accepted. */
export function ApplyCouponScreen() {
  const { plansData: plan = {} } = usePageParams<'ApplyCoupon'>();
  const navigation = useAppNavigation();
  const [code, setCode] = useState('');
  const [isAsking, setIsAsking] = useState(false);
  const [refusal, setRefusal] = useState<{ message: string; advice: string }>();
  const [tries, setTries] = useState(0);
  const typed = code.trim();

  const apply = async () => {
    if (!typed || isAsking) return;
    setIsAsking(true);
    const { isApplied, ...words } = await applyCoupon(typed, plan);
    setIsAsking(false);
    setTries(tries + 1);
    if (!isApplied) return setRefusal(words);
    navigation.whenInFront(() => {
      showSuccessMessage(`${typed} ${UI_TEXT.appliedSuccessfully}`);
      navigation.goBack();
    });
  };
  return (
    <WhitePage onClose={navigation.goBack}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <Image source={IMAGES.couponImage} contentFit="contain" style={styles.ticket} />
        <AppText text={UI_TEXT.haveCoupon} fontStyle="bold" heading="page" style={styles.heading} />
        <AppText text={`Enter the code to save on ${plan.name ?? 'your plan'}.`} style={styles.text} />
        <View style={[styles.field, !!refusal && styles.refused]}>
          <AppTextInput
            autoFocus
            autoCapitalize="characters"
            autoCorrect={false}
            accessibilityLabel="Coupon code"
            placeholder="Coupon code"
            placeholderTextColor={color.mutedText}
            maxLength={40}
            value={code}
            onChangeText={(text) => {
              setCode(toAsciiDigits(text));
              setRefusal(undefined);
            }}
            onSubmitEditing={() => void apply()}
            returnKeyType="done"
            style={styles.input}
          />
          <Touchable
            disabled={!typed || isAsking}
            onPress={() => void apply()}
            style={[styles.apply, !typed && styles.inactive]}
          >
            {isAsking ? (
              <Loader size={20} color={color.ink} />
            ) : (
              <AppText text={UI_TEXT.apply} fontStyle="bold" style={styles.applyText} />
            )}
          </Touchable>
        </View>
        <View style={styles.answer}>
          {refusal && (
            <>
              {/* The key makes screen readers announce the same answer to another try. */}
              <AnnouncedText key={tries} text={refusal.message} fontStyle="medium" style={styles.refusal} />
              <AppText text={refusal.advice} style={styles.text} />
            </>
          )}
        </View>
      </ScrollView>
    </WhitePage>
  );
}

const styles = StyleSheet.create({
  content: { padding: moderateScale(20), paddingTop: 0 },
  ticket: { alignSelf: 'center', width: moderateScale(150), height: moderateScale(105) },
  heading: {
    marginTop: moderateScale(12),
    color: color.ink,
    fontSize: moderateScale(22),
    textAlign: 'center',
  },
  text: {
    marginTop: moderateScale(4),
    color: color.mutedInk,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
  field: {
    flexDirection: 'row',
    height: moderateScale(52),
    marginTop: moderateScale(24),
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: color.mutedText,
    borderRadius: moderateScale(8),
  },
  refused: { borderColor: color.errorOnWhite },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: moderateScale(14),
    color: color.ink,
    fontSize: moderateScale(16),
    ...Typography.FONT_MEDIUM,
  },
  apply: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(92),
    backgroundColor: color.accent,
  },
  inactive: { backgroundColor: color.lineOnWhite },
  applyText: { color: color.ink, fontSize: moderateScale(15) },
  answer: { minHeight: moderateScale(60), marginTop: moderateScale(10) },
  refusal: { color: color.errorOnWhite, fontSize: moderateScale(14), textAlign: 'center' },
});
