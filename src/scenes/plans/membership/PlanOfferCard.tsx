import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isFreePack } from '@/account/plans/isFreePack';
import { isUpgradeFrom } from '@/account/plans/planCoverage';
import { openPlan, createReturnParams } from '@/components/plan/openPlan';
import { AppButton } from '@/components/ui/button/AppButton';
import { Loader } from '@/components/ui/loading/Loader';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';
import { formatPrice, formatPlanTerm } from '@/utils/price';
import { usePlanPrice } from '../coupon/coupon';
import { PlanSwitchNote } from '../PlanSwitchNote';
import { TitleInPlanNote } from '../TitleInPlanNote';
import { fetchGeoBlockMessage } from '../regionCheck';
import { getRenewalText } from '../getRenewalText';
import { PlanServices } from './PlanServices';

type PlanOfferCardProps = {
  plan: SubscriptionPlan;
  planToReplace?: UserSubscription;
  titleToWatch?: TitleRecord;
};

export function PlanOfferCard({ plan, planToReplace, titleToWatch }: PlanOfferCardProps) {
  const navigation = useAppNavigation();
  const { name, description, currency_symbol = '', providers } = plan;
  const { price } = usePlanPrice(plan);
  const isUpgrade = !!planToReplace && isUpgradeFrom(plan, planToReplace);
  const [isCheckingRegion, setIsCheckingRegion] = useState(false);
  const runUnlessBusy = useRunUnlessBusy();
  const openAppStorePurchase = async () => {
    setIsCheckingRegion(true);
    const geoBlockMessage = await fetchGeoBlockMessage();
    setIsCheckingRegion(false);
    navigation.whenVisible(() => {
      if (geoBlockMessage) showErrorMessage(geoBlockMessage);
      else
        navigation.push('InAppPurchase', {
          plansData: plan,
          ...(titleToWatch && createReturnParams(titleToWatch)),
        });
    });
  };
  // The App Store switches between paid plans by itself, so users can do that right here. Otherwise, they buy the plan
  // on its own page.
  const isAppStoreSwitch = platformName() === 'ios' && !!planToReplace && !isFreePack(planToReplace);
  const handlePress = () => {
    if (isAppStoreSwitch) void runUnlessBusy(openAppStorePurchase);
    else openPlan(navigation, plan, titleToWatch);
  };
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <AppText text={name} fontStyle="bold" style={styles.name} />
        {price !== undefined && (
          <AppText text={`${currency_symbol}${formatPrice(price)}`} fontStyle="bold" style={styles.price}>
            <AppText text={` per ${formatPlanTerm(plan)}`} style={styles.text} />
          </AppText>
        )}
      </View>
      <AppText text={description} style={styles.text} />
      <PlanServices services={providers} />
      <TitleInPlanNote plan={plan} titleToWatch={titleToWatch} colorScheme="dark" />
      {planToReplace && <PlanSwitchNote plan={plan} planToReplace={planToReplace} style={styles.text} />}
      {isAppStoreSwitch && <AppText text={getRenewalText(plan)} style={styles.text} />}
      <AppButton
        text={isUpgrade ? UI_TEXT.upgradeNow : UI_TEXT.SubscribeNow}
        onClick={handlePress}
        renderRight={() => isCheckingRegion && <Loader size={20} color={color.black} style={styles.loader} />}
        buttonStyle={styles.button}
        textStyle={styles.buttonText}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: moderateScale(8),
    marginBottom: moderateScale(12),
    padding: moderateScale(14),
    borderWidth: 1,
    borderColor: color.faintBorder,
    borderRadius: moderateScale(10),
  },
  header: { flexDirection: 'row', alignItems: 'baseline', gap: moderateScale(10) },
  name: { flex: 1, color: color.white, fontSize: moderateScale(18) },
  price: { color: color.white, fontSize: moderateScale(18) },
  text: { color: color.softText, fontSize: moderateScale(12), lineHeight: moderateScale(17) },
  button: { height: moderateScale(42), marginTop: moderateScale(4), backgroundColor: color.accent },
  loader: { marginLeft: moderateScale(8) },
  buttonText: { color: color.black, fontSize: moderateScale(14) },
});
