import { StyleSheet, View } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { Touchable } from '@/components/ui/button/Touchable';
import { Loader } from '@/components/ui/loading/Loader';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { formatPrice } from '@/utils/price';
import { isCouponPending, removeCoupon, useAppliedCoupon } from './coupon';

/** Opens the coupon page, or shows the coupon applied to the plan. */
export function ApplyCouponRow({ plansData: plan }: { plansData: SubscriptionPlan }) {
  const navigation = useAppNavigation();
  const coupon = useAppliedCoupon(plan);
  // Don't use `navigate`: if a link has opened this plan over another plan's coupon page, it would return to that page.
  const openCouponPage = () => navigation.push('ApplyCoupon', { plansData: plan });

  const handleApplyPress = () => {
    analyticsTracker.track('apply_coupon_cta_click');
    openCouponPage();
  };
  if (!coupon)
    return (
      <Touchable onPress={handleApplyPress} style={styles.row}>
        <Image source={IMAGES.couponImage} contentFit="contain" style={styles.couponImage} />
        <AppText text={UI_TEXT.applyCoupon} fontStyle="bold" style={styles.applyText} />
        <Image source={IMAGES.plansForward} contentFit="contain" style={styles.arrow} />
      </Touchable>
    );
  const removeButton = (
    <Touchable hitSlop={12} onPress={() => removeCoupon(plan)}>
      <AppText text={UI_TEXT.remove} fontStyle="bold" style={styles.removeText} />
    </Touchable>
  );
  if (isCouponPending(coupon))
    return (
      <View style={styles.row}>
        <Loader size={20} />
        <AppText numberOfLines={1} style={[styles.code, styles.pendingCode]}>
          {'Checking code '}
          <AppText text={coupon.couponName} fontStyle="bold" style={null} />
        </AppText>
        {removeButton}
      </View>
    );
  return (
    <View style={[styles.row, styles.applied]}>
      <Image
        source={IMAGES.codeApplied}
        tintColor={color.accentOnWhite}
        contentFit="contain"
        style={styles.tickIcon}
      />
      <Touchable onPress={openCouponPage} style={styles.chip}>
        <AppText numberOfLines={2} style={styles.code}>
          {`${UI_TEXT.code} `}
          <AppText text={coupon.couponName} fontStyle="bold" style={null} />
          {` ${UI_TEXT.applied} `}
          <AppText
            text={`(– ${plan.currency_symbol || '₹'}${formatPrice(coupon.priceDeducted ?? 0)})`}
            fontStyle="bold"
            style={null}
          />
        </AppText>
      </Touchable>
      {removeButton}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(10),
    minHeight: moderateScale(44),
    paddingHorizontal: moderateScale(12),
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: color.mutedText,
    borderRadius: moderateScale(8),
  },
  applied: { borderColor: color.accentOnWhite, backgroundColor: '#EFFBF4' },
  couponImage: { width: moderateScale(34), height: moderateScale(24) },
  tickIcon: { width: moderateScale(20), height: moderateScale(20) },
  applyText: { flex: 1, color: color.black, fontSize: moderateScale(14) },
  arrow: { width: moderateScale(10), height: moderateScale(10) },
  chip: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', paddingVertical: moderateScale(5) },
  code: { color: color.black, fontSize: moderateScale(13) },
  pendingCode: { flex: 1 },
  removeText: { color: color.errorOnWhite, fontSize: moderateScale(13) },
});
