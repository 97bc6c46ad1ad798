import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { getLogoRowAccessibilityProps } from '@/components/service/getLogoRowAccessibilityProps';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { formatPrice, formatPlanTerm } from '@/utils/price';
import { reportPlanClick } from './planWidgetEvents';

type PlanCardProps = {
  plan: SubscriptionPlan;
  /** The position in the list. It determines the background, so that neighbouring cards differ. */
  position: number;
  style?: StyleProp<ViewStyle>;
};

const BACKGROUNDS = [
  { backgroundColor: '#EF8722', art: IMAGES.planArt1 },
  { backgroundColor: '#F3181A', art: IMAGES.planArt2 },
  { backgroundColor: '#2669F5', art: IMAGES.planArt3 },
  { backgroundColor: '#19B03F', art: IMAGES.planArt4 },
  { backgroundColor: '#6A19C0', art: IMAGES.planArt5 },
];
const MAX_LOGOS = 5;

export const PlanCard = memo(function PlanCard({ plan, position, style }: PlanCardProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const { art, backgroundColor } = BACKGROUNDS[position % BACKGROUNDS.length];
  const services = plan.providers ?? [];
  // Show the discounted price, if there is one.
  const { price_after_discount: price = plan.price, promo_discount: saving = plan.discount } =
    plan.plan_discount ?? {};

  const openPlan = () => {
    reportPlanClick(plan, routeName);
    navigation.push('SubscriptionPlanDetail', { item: plan });
  };
  return (
    <Touchable onPress={openPlan} style={[styles.card, { backgroundColor }, style]}>
      <Image
        source={plan.subscription_plan_background_image?.[0]?.image_url || art}
        contentFit="cover"
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.info}>
        <AppText text={plan.name} fontStyle="bold" numberOfLines={1} style={styles.name} />
        <AppText text={plan.description} numberOfLines={2} style={styles.description} />
        {services.length > 0 && (
          <View {...getLogoRowAccessibilityProps(services, { isFocusable: false })} style={styles.logos}>
            {services.slice(0, MAX_LOGOS).map(({ _id, logo_url }, index) => (
              <Image key={_id ?? index} source={logo_url} contentFit="fill" style={styles.logo} />
            ))}
            {services.length > MAX_LOGOS && (
              <View style={[styles.logo, styles.moreLogos]}>
                <AppText
                  text={`+${services.length - MAX_LOGOS}`}
                  fontStyle="medium"
                  style={styles.moreLogosText}
                />
              </View>
            )}
          </View>
        )}
        <View style={styles.priceLine}>
          <AppText text={plan.currency_symbol} fontStyle="bold" style={styles.priceDetail} />
          <AppText text={formatPrice(price)} fontStyle="bold" style={styles.price} />
          <AppText text={` per ${formatPlanTerm(plan)}`} fontStyle="bold" style={styles.priceDetail} />
        </View>
        {!!saving && (
          <AppText
            text={`${UI_TEXT.saveUpto} ${plan.currency_symbol ?? ''}${formatPrice(saving)}`}
            fontStyle="medium"
            style={styles.saving}
          />
        )}
      </View>
      <View style={styles.arrowBox}>
        <Image
          source={IMAGES.rightNewArrow}
          tintColor={color.black}
          contentFit="contain"
          style={styles.arrow}
        />
      </View>
    </Touchable>
  );
});

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(175),
    padding: 15,
    overflow: 'hidden',
    borderRadius: 8,
  },
  info: { flex: 1 },
  name: { color: color.white, fontSize: moderateScale(18) },
  description: { maxWidth: '75%', color: color.white, fontSize: moderateScale(12) },
  logos: { flexDirection: 'row', gap: moderateScale(5), marginTop: moderateScale(10) },
  logo: { width: moderateScale(36), height: moderateScale(20), borderRadius: moderateScale(2) },
  moreLogos: { alignItems: 'center', justifyContent: 'center', backgroundColor: color.background },
  moreLogosText: { color: color.accent, fontSize: moderateScale(14) },
  priceLine: { flexDirection: 'row', alignItems: 'baseline', marginTop: moderateScale(8) },
  price: { color: color.white, fontSize: moderateScale(20) },
  priceDetail: { color: color.white, fontSize: moderateScale(12) },
  saving: { color: color.white, fontSize: moderateScale(11) },
  arrowBox: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(34),
    height: moderateScale(34),
    borderRadius: moderateScale(4),
    backgroundColor: color.activeText,
  },
  arrow: { width: moderateScale(7), height: moderateScale(13) },
});
