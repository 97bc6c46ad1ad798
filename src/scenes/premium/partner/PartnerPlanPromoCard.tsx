import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { ProviderRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { formatPrice, formatPlanTerm } from '@/utils/price';
import type { PartnerOffer } from './partnerOffer';
import { getPartnerIconUrl } from './getPartnerIconUrl';

type PartnerPlanPromoCardProps = {
  partner: ProviderRecord;
  offer: PartnerOffer;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
};

/** "Mini Pack", "Mini Pack + Plus Pack" or "Mini Pack + 3 More Packs" */
function formatPlanNames({ uniquePlans }: PartnerOffer): string {
  const [first, second, ...remainingNames] = uniquePlans.map(({ name = '' }) => name);
  if (second === undefined) return first;
  return `${first} + ${remainingNames.length > 0 ? `${remainingNames.length + 1} More Packs` : second}`;
}

/** Promotes the plans that include a partner. Shows the lowest price. */
export function PartnerPlanPromoCard({ partner, offer, onPress, style }: PartnerPlanPromoCardProps) {
  const { currency_symbol, plan_discount: prices = {} } = offer.plan;
  const { actual_price = 0, price_after_discount = 0, discount_value = 0 } = prices;
  const saving = Math.trunc(actual_price) - Math.trunc(price_after_discount);
  return (
    <Touchable onPress={onPress} style={[styles.card, style]}>
      <Image source={IMAGES.group23076} contentFit="cover" style={StyleSheet.absoluteFill} />
      <Image source={getPartnerIconUrl(partner)} contentFit="contain" style={styles.logo} />
      <View style={styles.info}>
        <AppText
          text={`GET ${partner.name ?? ''} in`}
          fontStyle="bold"
          numberOfLines={1}
          style={styles.line}
        />
        <AppText text={formatPlanNames(offer)} numberOfLines={1} style={styles.line} />
        <View style={styles.priceLine}>
          <View style={styles.prices}>
            <AppText text={`${UI_TEXT.starts} `} fontStyle="bold" style={styles.starts} />
            <AppText text={currency_symbol} fontStyle="bold" style={styles.priceDetail} />
            <AppText text={formatPrice(prices.price_after_discount)} fontStyle="bold" style={styles.price} />
            <AppText
              text={` per ${formatPlanTerm(offer.plan)}`}
              fontStyle="medium"
              style={styles.priceDetail}
            />
          </View>
          {Math.trunc(discount_value) > 0 && saving > 0 && (
            <AppText
              text={`${UI_TEXT.saveUpto} ${currency_symbol ?? '₹'}${saving}`}
              fontStyle="medium"
              style={styles.saving}
            />
          )}
        </View>
      </View>
      <View style={styles.arrowBox}>
        <Image source={IMAGES.buttonArrow} contentFit="contain" style={styles.arrow} />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(10),
    minHeight: moderateScale(95),
    paddingVertical: moderateScale(5),
    paddingHorizontal: moderateScale(10),
    overflow: 'hidden',
    borderRadius: moderateScale(6),
  },
  logo: { width: moderateScale(75), height: moderateScale(75), borderRadius: moderateScale(6) },
  info: { flex: 1 },
  line: { color: color.white, fontSize: moderateScale(14) },
  // If there isn't enough space, the saving wraps below the price.
  priceLine: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
  },
  prices: { flexDirection: 'row', flexShrink: 1, flexWrap: 'wrap', alignItems: 'baseline' },
  starts: { color: color.white, fontSize: moderateScale(14) },
  priceDetail: { color: color.white, fontSize: moderateScale(10) },
  price: { color: color.white, fontSize: moderateScale(20) },
  saving: { color: color.activeText, fontSize: moderateScale(10) },
  arrowBox: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 25,
    height: 25,
    borderRadius: 4,
    backgroundColor: color.activeText,
  },
  arrow: { width: 15, height: 15 },
});
