import { StyleSheet, View } from 'react-native';
import { exchangeText } from '@/account/purchase/planExchange';
import { openPlan } from '@/components/plan/openPlan';
import { AppButton } from '@/components/ui/button/AppButton';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';

type UpgradeCardProps = {
  plan: SubscriptionPlan;
  /** The plan that ends with it. */ present?: UserSubscription;
};

/** A bigger plan than the one that somebody has. */
export function UpgradeCard({ plan, present }: UpgradeCardProps) {
  const navigation = useAppNavigation();
  const upgrade = () => {
    // The App Store exchanges one plan for the other itself; elsewhere the plan is bought like the first one.
    if (platformName() === 'ios') navigation.push('InAppPurchase', { plansData: plan });
    else openPlan(navigation, plan);
  };
  return (
    <View style={styles.card}>
      <View style={styles.words}>
        <AppText text={plan.name} fontStyle="bold" style={styles.name} />
        <AppText text={plan.description} numberOfLines={2} style={styles.text} />
        <AppText
          text={`${plan.currency_symbol ?? ''}${plan.plan_discount?.price_after_discount}`}
          fontStyle="bold"
          style={styles.price}
        >
          <AppText text={` ${UI_TEXT.perYear}`} style={styles.text} />
        </AppText>
        {present && <AppText text={exchangeText(present, plan)} style={styles.text} />}
      </View>
      <AppButton
        text={UI_TEXT.upgradeNow}
        onClick={upgrade}
        buttonStyle={styles.button}
        textStyle={styles.buttonText}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(12),
    marginBottom: moderateScale(10),
    padding: moderateScale(14),
    borderWidth: 1,
    borderColor: color.faintBorder,
    borderRadius: moderateScale(10),
  },
  words: { flex: 1, gap: moderateScale(2) },
  name: { color: color.white, fontSize: moderateScale(16) },
  text: { color: color.softText, fontSize: moderateScale(12) },
  price: { color: color.white, fontSize: moderateScale(18) },
  button: { height: moderateScale(40), paddingHorizontal: moderateScale(12), backgroundColor: color.accent },
  buttonText: { color: color.ink, fontSize: moderateScale(13) },
});
