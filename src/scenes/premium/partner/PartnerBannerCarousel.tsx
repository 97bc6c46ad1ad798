import type { RankingRow } from '@/constants/records';
import { BannerSlider } from '@/scenes/premium/slides/BannerSlider';
import { slideClock } from '@/scenes/premium/slides/slideClock';

const clock = slideClock();

/** The slides at the top of a service's page. */
export const PartnerBannerCarousel = ({ data }: { data: readonly RankingRow[] }) => (
  <BannerSlider data={data} clock={clock} />
);
