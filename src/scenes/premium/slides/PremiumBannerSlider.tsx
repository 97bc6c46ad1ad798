import type { RankingRow } from '@/constants/records';
import { BannerSlider } from './BannerSlider';
import { slideClock } from './slideClock';

const clock = slideClock();

/** The slides at the top of the Premium tab. */
export const PremiumBannerSlider = ({ data }: { data: readonly RankingRow[] }) => (
  <BannerSlider data={data} clock={clock} />
);
