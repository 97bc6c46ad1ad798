import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { usePlansOnSale } from '@/account/plans/plansOnSale';
import { constUrls } from '@/api/constUrls';
import { getBodyOrThrow, httpRequest } from '@/api/httpRequest';
import { Carousel } from '@/components/ui/scroll/Carousel';
import { useRowWidth } from '@/components/ui/scroll/useRowWidth';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import { paged, pricedPlanRecord, type SubscriptionPlan } from '@/constants/records';
import { isRecord, listOf, type Shape } from '@/constants/shapes';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { BannerSkeleton } from './BannerSkeleton';
import { PlanCard } from './PlanCard';
import { reportSeeAllPlansClick } from './planWidgetEvents';

type SubscriptionPlansWidgetProps = { title?: string; section?: string };

const MAX_PLANS = 10;
/** How much of the next plan is visible. */
const NEXT_PLAN_PEEK_WIDTH = moderateScale(36);

/** Some sections send the bare plan instead of an entry that contains it. */
const planEntryShape: Shape<SubscriptionPlan> = (entry) =>
  pricedPlanRecord((isRecord(entry) && entry.subscription_plan) || entry);
const planRankingShape = paged({ rank: listOf(planEntryShape) });

const renderPlan = (plan: SubscriptionPlan, index: number) => (
  <PlanCard plan={plan} position={index} style={styles.card} />
);

export function SubscriptionPlansWidget({ title = '', section = 'Featured' }: SubscriptionPlansWidgetProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const { width, onLayout } = useRowWidth();
  const [plans, setPlans] = useState<SubscriptionPlan[]>([]);
  const load = async () => {
    setPlans(await fetchPlans(section));
    return true;
  };
  const outcome = useWidgetLoad(load, plans.length > 0);
  const hasPlansOnSale = usePlansOnSale().length > 0;
  if (outcome === 'failed' || outcome === 'empty') return null;

  const openPlans = () => {
    reportSeeAllPlansClick(routeName);
    navigation.navigate('SubscriptionPlanPage');
  };
  return (
    <View testID="plans-carousel" onLayout={onLayout}>
      {hasPlansOnSale && <HomeSectionHeader title={title} seeAll handleSeeAll={openPlans} />}
      {outcome === 'shown' ? (
        <View style={styles.strip}>
          <Carousel
            data={plans}
            renderItem={renderPlan}
            slideWidth={width - NEXT_PLAN_PEEK_WIDTH}
            shouldAutoAdvance
          />
        </View>
      ) : (
        <BannerSkeleton />
      )}
    </View>
  );
}

async function fetchPlans(section: string): Promise<SubscriptionPlan[]> {
  const headers = {
    'Content-Type': 'application/json',
    client_id: getUserData(store.getState()).userId ?? '',
  };
  const request = httpRequest.get(constUrls.getRanking(section), { headers });
  return (await getBodyOrThrow(planRankingShape, request)).rank?.slice(0, MAX_PLANS) ?? [];
}

const styles = StyleSheet.create({
  strip: { marginVertical: moderateScale(10), paddingLeft: PAGE_MARGIN },
  card: { marginRight: moderateScale(10) },
});
