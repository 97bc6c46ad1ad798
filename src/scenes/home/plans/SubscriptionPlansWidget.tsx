import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsFocused, useRoute } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { constUrls } from '@/api/constUrls';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import { Carousel } from '@/components/ui/scroll/Carousel';
import { useVisitLoad } from '@/components/page/useVisitLoad';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { useWidgetOutcome } from '@/components/widget/widgetOutcomes';
import { subscriptionPlan, type SubscriptionPlan } from '@/constants/records';
import { isRecord, listOf, record, type Shape } from '@/constants/shapes';
import { getPlansOnSale, getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { layout } from '@/theme/layout';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { BannerSkeleton } from '@/scenes/home/carousel/BannerSkeleton';
import { PlanCard } from './PlanCard';
import { reportAllPlans } from './planWidgetEvents';

type SubscriptionPlansWidgetProps = { title?: string; section?: string };

const MOST_PLANS = 10;
const SLIDE_WIDTH = layout.SCREEN_WIDTH - moderateScale(36);

/** Some sections send the bare plan in place of a row that holds it. */
const planRow: Shape<SubscriptionPlan> = (row) =>
  subscriptionPlan((isRecord(row) && row.subscription_plan) || row);
const planRanking = record({ rank: listOf(planRow) });

const renderPlan = (plan: SubscriptionPlan, place: number) => (
  <PlanCard plan={plan} place={place} style={styles.card} />
);

/** The plans to choose from, one after the other. */
export function SubscriptionPlansWidget({ title = '', section = 'Featured' }: SubscriptionPlansWidgetProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const isFocused = useIsFocused();
  const plans = usePlans(section);
  const outcome = useWidgetOutcome(!plans ? 'coming' : plans.length > 0 ? 'shown' : 'failed');
  const hasCatalogue = useSelector(getPlansOnSale).length > 0;
  if (outcome === 'failed') return null;

  const openPlans = () => {
    reportAllPlans(routeName);
    navigation.navigate('SubscriptionPlanPage');
  };
  return (
    <View testID="plans-carousel">
      <HomeSectionHeader title={title} showHeader={hasCatalogue} seeAll handleSeeAll={openPlans} />
      {plans ? (
        <View style={styles.strip}>
          <Carousel data={plans} renderItem={renderPlan} slideWidth={SLIDE_WIDTH} isPlaying={isFocused} />
        </View>
      ) : (
        <BannerSkeleton />
      )}
    </View>
  );
}

/** Nothing while the plans are on their way, and none when they cannot be had. */
function usePlans(section: string): SubscriptionPlan[] | undefined {
  const [plans, setPlans] = useState<SubscriptionPlan[]>();
  const load = async () => {
    const headers = {
      'Content-Type': 'application/json',
      client_id: getUserData(store.getState()).userId ?? '',
    };
    const answer = await plainRequest.get(constUrls.getRanking(section), {
      headers,
    });
    setPlans(bodyInShape(planRanking, answer).rank?.slice(0, MOST_PLANS) ?? []);
  };
  useVisitLoad(() => load().catch(() => setPlans([])), plans?.length === 0);
  return plans;
}

const styles = StyleSheet.create({
  strip: { marginVertical: moderateScale(10), paddingLeft: PAGE_EDGE },
  card: { width: SLIDE_WIDTH - moderateScale(10) },
});
