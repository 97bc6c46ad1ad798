import { StyleSheet, View } from 'react-native';
import { useIsSignedIn } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { Touchable } from '@/components/ui/button/Touchable';
import { Loader } from '@/components/ui/loading/Loader';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { formatPrice, formatPlanTerm } from '@/utils/price';
import { usePlanPrice } from '../coupon/coupon';
import { getRenewalText } from '../getRenewalText';
import { useClaimFreePack } from './useClaimFreePack';

type PlanPriceCardProps = {
  item: SubscriptionPlan;
  /** False while the server checks a coupon. Users can't buy before they see the price. */
  isPriceKnown: boolean;
  /** Starts the purchase. Not called for signed-in users who choose the free pack: they get it immediately. */
  onPress: () => void;
  isBusy: boolean;
  setIsBusy: (isBusy: boolean) => void;
};

export function PlanPriceCard({ item: plan, isPriceKnown, onPress, isBusy, setIsBusy }: PlanPriceCardProps) {
  const isSignedIn = useIsSignedIn();
  const claimFreePack = useClaimFreePack(setIsBusy);
  const { price } = usePlanPrice(plan);
  return (
    <>
      {/* If a coupon covers the full price, the user enters no card details, so the plan can't renew. */}
      {(isFreePack(plan) || price !== 0) && <AppText text={getRenewalText(plan)} style={styles.renewal} />}
      <Touchable
        disabled={isBusy || !isPriceKnown}
        onPress={isFreePack(plan) && isSignedIn ? claimFreePack : onPress}
        style={styles.button}
      >
        {isFreePack(plan) ? (
          <AppText
            text={UI_TEXT.tryForFreeText}
            fontStyle="bold"
            style={[styles.label, styles.centredLabel]}
          />
        ) : (
          <>
            <AppText text={UI_TEXT.Subscribe} fontStyle="bold" style={styles.label} />
            {isPriceKnown ? <PriceAndSaving plan={plan} /> : <Loader size={24} color={color.black} />}
          </>
        )}
      </Touchable>
    </>
  );
}

function PriceAndSaving({ plan }: { plan: SubscriptionPlan }) {
  const { price, saving } = usePlanPrice(plan);
  const { currency_symbol = '' } = plan;
  return (
    <View style={styles.cost}>
      <View style={styles.priceLine}>
        <AppText text={currency_symbol} fontStyle="bold" style={styles.currency} />
        <AppText text={formatPrice(price)} fontStyle="bold" style={styles.price} />
        <AppText text={` per ${formatPlanTerm(plan)}`} fontStyle="medium" style={styles.term} />
      </View>
      {saving > 0 && (
        <View style={styles.savingBadge}>
          <AppText
            text={`${UI_TEXT.saveUpto} ${currency_symbol}${formatPrice(saving)}`}
            fontStyle="bold"
            style={styles.saving}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  renewal: { color: color.mutedTextOnWhite, fontSize: moderateScale(12), textAlign: 'center' },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: moderateScale(8),
    minHeight: moderateScale(62),
    paddingVertical: moderateScale(4),
    paddingHorizontal: moderateScale(16),
    borderRadius: moderateScale(10),
    backgroundColor: color.accent,
  },
  label: { color: color.black, fontSize: moderateScale(18) },
  centredLabel: { flex: 1, textAlign: 'center' },
  cost: { flexShrink: 1, alignItems: 'flex-end', gap: moderateScale(2) },
  // With large text, the term wraps below the price on narrow phones.
  priceLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', justifyContent: 'flex-end' },
  currency: { color: color.black, fontSize: moderateScale(15) },
  price: { color: color.black, fontSize: moderateScale(22), lineHeight: moderateScale(26) },
  term: { color: color.black, fontSize: moderateScale(12) },
  savingBadge: {
    paddingHorizontal: moderateScale(8),
    borderRadius: moderateScale(8),
    backgroundColor: color.black,
  },
  saving: { color: color.accent, fontSize: moderateScale(11), lineHeight: moderateScale(16) },
});
