import { loadPlansAndLowestPrice } from '@/account/plans/plansOnSale';
import { PartnerScreen } from '@/scenes/premium/partner/PartnerScreen';
import { PremiumScreen } from '@/scenes/premium/PremiumScreen';
import { PartnerSeeAllScreen } from '@/scenes/premium/see-all/PartnerSeeAllScreen';
import { SubscriptionSeeAllScreen } from '@/scenes/premium/see-all/SubscriptionSeeAllScreen';
import { RoutesWithStubs } from './parts/RoutesWithStubs';

void loadPlansAndLowestPrice();

export const App = () => (
  <RoutesWithStubs
    start="Premium"
    screens={{
      Premium: PremiumScreen,
      ChannelPartnerDetails: PartnerScreen,
      ChannelPartnerSeeAll: PartnerSeeAllScreen,
      SubscriptionSeeAll: SubscriptionSeeAllScreen,
    }}
  />
);
