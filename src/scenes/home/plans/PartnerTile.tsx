import { PlanTile } from '@/components/plan/PlanTile';
import { ServiceTile } from '@/components/service/ServiceTile';
import type { RankingEntry } from '@/constants/records';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';

export function PartnerTile({ entry: { provider, upgrade_plan } }: { entry: RankingEntry }) {
  const navigation = useAppNavigation();
  if (upgrade_plan)
    return <PlanTile text={UI_TEXT.upgradePlan} onPress={() => navigation.navigate('MySubscription')} />;
  if (!provider) return null;
  return (
    <ServiceTile
      service={provider}
      onPress={() => navigation.push('ChannelPartnerDetails', { partnerDetails: provider })}
    />
  );
}
