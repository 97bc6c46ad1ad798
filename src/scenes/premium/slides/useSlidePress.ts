import { useRoute } from '@react-navigation/native';
import { getBannerTarget, getPlanTarget, getSlideTitle } from '@/components/slide/slides';
import { openBannerTarget, openTitleSlide } from '@/components/slide/openSlide';
import type { RankingEntry } from '@/constants/records';
import { config } from '@/platform/config';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { reportBannerSlideClick, reportTitleSlideClick } from './slideEvents';

function getSlideTarget({ banner, subscription_plan }: RankingEntry) {
  const plans = getPlansOnSale(store.getState());
  return banner?.cta_mobile
    ? getBannerTarget(banner.cta_mobile, plans, config.STAGING_WEB_SITE_URL)
    : getPlanTarget(subscription_plan?.plan_code, plans);
}

/** Returns the press handler of a slide. Reports the tap, except on plan slides, and opens what the slide leads to. */
export function useSlidePress(entry: RankingEntry): () => void {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const { movieOrShowData: titleToWatch } = usePageParams<'ChannelPartnerDetails'>();
  const { content_type: contentType = '', banner } = entry;
  return () => {
    if (contentType === 'banner' || contentType === 'subscription_plan') {
      const target = getSlideTarget(entry);
      if (banner) reportBannerSlideClick(banner, target, routeName);
      openBannerTarget(navigation, target, titleToWatch);
      return;
    }
    // Slides with an unknown content type may have a `movie`.
    const title = getSlideTitle(entry) ?? entry.movie;
    if (!title) return;
    reportTitleSlideClick(contentType, title, routeName);
    openTitleSlide(navigation, contentType, title);
  };
}
