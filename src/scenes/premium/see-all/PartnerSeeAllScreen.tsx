import { StyleSheet } from 'react-native';
import { openPlan } from '@/components/plan/openPlan';
import type { PageParams } from '@/constants/pageParams';
import { useCardPress } from '@/scenes/premium/cards/useCardPress';
import { PartnerPlanPromoCard } from '@/scenes/premium/partner/PartnerPlanPromoCard';
import { fetchPartnerEntries } from '@/scenes/premium/partner/partnerRequests';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { CardGridPage } from './CardGridPage';
import { useEntryPaging } from './useEntryPaging';

/** All titles of a list on a partner's page, with a plan offer for users without a plan. */
export function PartnerSeeAllScreen() {
  const params = usePageParams<'ChannelPartnerSeeAll'>();
  return <PartnerGrid key={`${params.item?.module_name}/${params.item?.section}`} {...params} />;
}

function PartnerGrid({
  item: list = {},
  partnerDetails: partner = {},
  showPlanPromo,
  plan,
  uniquePlans = [],
  movieOrShowData: titleToWatch,
}: Partial<PageParams['ChannelPartnerSeeAll']>) {
  const navigation = useAppNavigation();
  const paging = useEntryPaging(list.data ?? [], (page) => fetchPartnerEntries(partner.seourl, list, page));
  return (
    <CardGridPage
      {...paging}
      title={list.title ?? ''}
      borderRadius={4}
      onPress={useCardPress('ChannelPartnerSeeAll', list.title)}
      afterFourthCard={
        showPlanPromo &&
        plan && (
          <PartnerPlanPromoCard
            partner={partner}
            offer={{ plan, uniquePlans }}
            onPress={() => openPlan(navigation, plan, titleToWatch)}
            style={styles.offer}
          />
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  offer: {
    marginHorizontal: PAGE_MARGIN,
    marginTop: moderateScale(4),
    marginBottom: moderateScale(18),
  },
});
