import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { PlanPageLayout } from '../PlanPageLayout';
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

/** Lets users enter a coupon code for a plan. Returns to the plan if the server accepts the code. */
export function ApplyCouponScreen() {
  const { plansData: plan = {} } = usePageParams<'ApplyCoupon'>();
  const navigation = useAppNavigation();
  const [code, setCode] = useState('');
  const [isChecking, setIsChecking] = useState(false);
  const [failure, setFailure] = useState<{ message: string; advice: string }>();
  const [attemptCount, setAttemptCount] = useState(0);
  const trimmedCode = code.trim();

  const apply = async () => {
    if (!trimmedCode || isChecking) return;
    setIsChecking(true);
    const { isAccepted, ...result } = await applyCoupon(trimmedCode, plan);
    setIsChecking(false);
    setAttemptCount(attemptCount + 1);
    if (!isAccepted) return setFailure(result);
    navigation.whenVisible(() => {
      showSuccessMessage(`${trimmedCode} ${UI_TEXT.appliedSuccessfully}`);
      navigation.goBack();
    });
  };
  return (
    <PlanPageLayout onClose={navigation.goBack}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <Image source={IMAGES.couponImage} contentFit="contain" style={styles.couponImage} />
        <AppText text={UI_TEXT.haveCoupon} fontStyle="bold" heading="page" style={styles.heading} />
        <AppText text={`Enter the code to save on ${plan.name ?? 'your plan'}.`} style={styles.text} />
        <View style={[styles.field, !!failure && styles.failedField]}>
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
              setFailure(undefined);
            }}
            onSubmitEditing={() => void apply()}
            returnKeyType="done"
            style={styles.input}
          />
          <Touchable
            disabled={!trimmedCode || isChecking}
            onPress={() => void apply()}
            style={[styles.button, !trimmedCode && styles.disabledButton]}
          >
            {isChecking ? (
              <Loader size={20} color={color.black} />
            ) : (
              <AppText text={UI_TEXT.apply} fontStyle="bold" style={styles.buttonText} />
            )}
          </Touchable>
        </View>
        <View style={styles.result}>
          {failure && (
            <>
              {/* The key makes screen readers announce the message again if another attempt has the same result. */}
              <AnnouncedText
                key={attemptCount}
                text={failure.message}
                fontStyle="medium"
                style={styles.failure}
              />
              <AppText text={failure.advice} style={styles.text} />
            </>
          )}
        </View>
      </ScrollView>
    </PlanPageLayout>
  );
}

const styles = StyleSheet.create({
  content: { padding: moderateScale(20), paddingTop: 0 },
  couponImage: { alignSelf: 'center', width: moderateScale(150), height: moderateScale(105) },
  heading: {
    marginTop: moderateScale(12),
    color: color.black,
    fontSize: moderateScale(22),
    textAlign: 'center',
  },
  text: {
    marginTop: moderateScale(4),
    color: color.mutedTextOnWhite,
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
  failedField: { borderColor: color.errorOnWhite },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: moderateScale(14),
    color: color.black,
    fontSize: moderateScale(16),
    ...Typography.FONT_MEDIUM,
  },
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(92),
    backgroundColor: color.accent,
  },
  disabledButton: { backgroundColor: color.lineOnWhite },
  buttonText: { color: color.black, fontSize: moderateScale(15) },
  result: { minHeight: moderateScale(60), marginTop: moderateScale(10) },
  failure: { color: color.errorOnWhite, fontSize: moderateScale(14), textAlign: 'center' },
});
