import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { BlurView } from 'expo-blur';
import { isFreePack } from '@/account/plans/isFreePack';
import { planCovers } from '@/account/plans/planCoverage';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan, TitleRecord } from '@/constants/records';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { getLogoRowAccessibilityProps } from '@/components/service/getLogoRowAccessibilityProps';
import { Image, type ImageProps } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { formatPrice, formatPlanTerm } from '@/utils/price';
import { usePlanPrice } from '../coupon/coupon';
import { TitleInPlanNote } from '../TitleInPlanNote';

const MAX_LOGOS = 8;

type PlanListCardProps = {
  plan: SubscriptionPlan;
  titleToWatch?: TitleRecord;
  /** Whether the user has this plan, and it renews automatically. */
  isRenewing: boolean;
  onPress: (plan: SubscriptionPlan) => void;
};

export function PlanListCard({ plan, titleToWatch, isRenewing, onPress }: PlanListCardProps) {
  const services = plan.providers ?? [];
  const lacksTitleToWatch = !!titleToWatch && !planCovers(plan, titleToWatch);
  return (
    <View style={styles.container}>
      <Touchable onPress={() => onPress(plan)} style={styles.card}>
        <BlurView tint="light" intensity={14} style={[StyleSheet.absoluteFill, styles.blur]} />
        <AppText
          text={plan.name}
          fontStyle="bold"
          style={[styles.name, (plan.recommended_plan || isFreePack(plan)) && styles.besideRibbon]}
        />
        <AppText text={plan.description} style={styles.description} />
        <View {...getLogoRowAccessibilityProps(services, { isFocusable: false })} style={styles.logos}>
          {services.slice(0, MAX_LOGOS).map((service, index) => (
            <ServiceLogo key={service._id ?? index} service={service} contentFit="fill" style={styles.logo} />
          ))}
          {services.length > MAX_LOGOS && (
            <View style={[styles.logo, styles.moreLogos]}>
              <AppText
                text={`+${services.length - MAX_LOGOS}`}
                fontStyle="bold"
                style={styles.moreLogosText}
              />
            </View>
          )}
        </View>
        <TitleInPlanNote
          plan={plan}
          titleToWatch={titleToWatch}
          colorScheme="dark"
          style={styles.titleNote}
        />
        <View style={styles.divider} />
        <View style={styles.footer}>
          <Price plan={plan} />
          {isRenewing ? (
            <AppText text="Your plan" fontStyle="bold" style={styles.yourPlan} />
          ) : (
            <View style={[styles.button, lacksTitleToWatch && styles.secondaryButton]}>
              <AppText
                text={UI_TEXT.SubscribeNow}
                fontStyle="bold"
                style={[styles.buttonText, lacksTitleToWatch && styles.secondaryButtonText]}
              />
              <Image
                source={IMAGES.plansForward}
                tintColor={lacksTitleToWatch ? color.white : color.black}
                contentFit="contain"
                style={styles.arrow}
              />
            </View>
          )}
        </View>
      </Touchable>
      {plan.recommended_plan && (
        <Ribbon
          source={IMAGES.recCaps}
          text={UI_TEXT.recommendedUpperCaseText}
          style={styles.recommendedRibbon}
        />
      )}
      {isFreePack(plan) && (
        <Ribbon
          source={IMAGES.freeTrailImage}
          text={UI_TEXT.freeTrialUpperCaseText}
          textColor={color.black}
          style={styles.freeTrialRibbon}
        />
      )}
    </View>
  );
}

function Price({ plan }: { plan: SubscriptionPlan }) {
  const { price, saving } = usePlanPrice(plan);
  const { free_for, currency_symbol = '', plan_discount } = plan;
  return (
    <View style={styles.priceBlock}>
      {isFreePack(plan) ? (
        <>
          <AppText text="Free" fontStyle="bold" style={styles.price} />
          <AppText text={free_for} style={styles.term} />
        </>
      ) : (
        <View style={styles.priceLine}>
          <AppText text={currency_symbol} fontStyle="bold" style={styles.currency} />
          <AppText text={formatPrice(price)} fontStyle="bold" style={styles.price} />
          <AppText text={` per ${formatPlanTerm(plan)}`} style={styles.term} />
        </View>
      )}
      {Math.trunc(plan_discount?.discount_value ?? 0) > 0 && (
        <AppText
          text={`Save upto ${currency_symbol}${formatPrice(saving)}`}
          fontStyle="medium"
          style={styles.saving}
        />
      )}
    </View>
  );
}

type RibbonProps = {
  source: ImageProps['source'];
  text: string;
  textColor?: string;
  style: StyleProp<ViewStyle>;
};

/** A ribbon that seems to fold around the right edge of the card. */
const Ribbon = ({ source, text, textColor = color.white, style }: RibbonProps) => (
  <View pointerEvents="none" style={[styles.ribbon, style]}>
    <Image source={source} contentFit="fill" style={StyleSheet.absoluteFill} />
    <AppText text={text} fontStyle="bold" style={[styles.ribbonText, { color: textColor }]} />
  </View>
);

const styles = StyleSheet.create({
  container: { marginHorizontal: PAGE_MARGIN, marginBottom: moderateScale(18) },
  card: {
    overflow: 'hidden',
    padding: moderateScale(15),
    borderWidth: 1,
    borderColor: color.faintBorder,
    borderRadius: moderateScale(10),
    backgroundColor: withOpacity(color.softText, 0.08),
  },
  // Browsers don't clip the blur at the card's corners.
  blur: { borderRadius: moderateScale(9) },
  name: { marginTop: moderateScale(6), color: color.white, fontSize: moderateScale(20) },
  besideRibbon: { marginRight: moderateScale(100) },
  description: {
    marginTop: moderateScale(2),
    color: color.softText,
    fontSize: moderateScale(13),
  },
  logos: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: moderateScale(8),
    marginTop: moderateScale(14),
  },
  logo: { width: 60, height: 34, borderRadius: 4 },
  moreLogos: { alignItems: 'center', justifyContent: 'center', backgroundColor: color.background },
  moreLogosText: { color: color.accent, fontSize: 15 },
  titleNote: { marginTop: moderateScale(14) },
  divider: {
    marginVertical: moderateScale(14),
    borderTopWidth: 1,
    borderStyle: 'dashed',
    borderColor: withOpacity(color.softText, 0.35),
  },
  // With large text, the button wraps below the price on narrow phones.
  footer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: moderateScale(8),
  },
  priceBlock: { flexShrink: 1 },
  priceLine: { flexDirection: 'row', alignItems: 'baseline' },
  currency: { color: color.white, fontSize: moderateScale(16) },
  price: { color: color.white, fontSize: moderateScale(26) },
  term: { color: color.softText, fontSize: moderateScale(12) },
  saving: { color: color.accent, fontSize: moderateScale(12) },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(8),
    height: moderateScale(40),
    paddingHorizontal: moderateScale(14),
    borderRadius: moderateScale(6),
    backgroundColor: color.accent,
  },
  secondaryButton: { borderWidth: 1, borderColor: color.buttonOutline, backgroundColor: 'transparent' },
  buttonText: { color: color.black, fontSize: moderateScale(14) },
  secondaryButtonText: { color: color.white },
  yourPlan: { color: color.accent, fontSize: moderateScale(14) },
  arrow: { width: moderateScale(10), height: moderateScale(10) },

  ribbon: {
    position: 'absolute',
    right: -moderateScale(5),
    height: moderateScale(26),
    paddingHorizontal: moderateScale(6),
  },
  recommendedRibbon: { top: moderateScale(12), minWidth: moderateScale(112) },
  freeTrialRibbon: { top: moderateScale(12), minWidth: moderateScale(92) },
  ribbonText: {
    marginTop: moderateScale(3),
    fontSize: moderateScale(11),
    lineHeight: moderateScale(14),
    textAlign: 'center',
  },
});
