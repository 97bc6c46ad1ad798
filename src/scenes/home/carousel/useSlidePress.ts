import { hasActivePlan } from '@/account/plans/useActivePlan';
import { canOfferPlans } from '@/account/plans/watching';
import { openPlans } from '@/components/plan/openPlan';
import { getBannerTarget, getSlideTitle, type BannerTarget } from '@/components/slide/bannerSlides';
import { openBannerTarget, openTitleSlide } from '@/components/slide/openSlide';
import type { BannerRecord, RankingRow, TitleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation, type AppNavigation } from '@/utils/appNavigation';
import {
  reportCarouselBanner,
  reportCarouselTitle,
  reportPlanFromBanner,
  reportPlansFromBanner,
  reportPlansFromTitle,
} from './carouselEvents';

function openTitle(navigation: AppNavigation, kind: string, title: TitleRecord): void {
  reportCarouselTitle(kind, title);
  openTitleSlide(navigation, kind, title);
}

const REPORT_BANNER_CLICK: Record<BannerTarget['kind'], (banner: BannerRecord) => void> = {
  title: reportCarouselBanner,
  article: reportCarouselBanner,
  plan: reportPlanFromBanner,
  plans: reportPlansFromBanner,
};

function openBanner(navigation: AppNavigation, banner: BannerRecord): void {
  const plans = getPlansOnSale(store.getState());
  const target = getBannerTarget(banner.cta_mobile ?? '', plans, config.STAGING_WEB_SITE_URL);
  REPORT_BANNER_CLICK[target.kind](banner);
  openBannerTarget(navigation, target);
}

/** Returns the press handlers of a slide and of its service button. */
export function useSlidePress(row: RankingRow) {
  const navigation = useAppNavigation();
  const kind = row.content_type ?? '';
  const title = getSlideTitle(row);

  const openSlide = () => {
    if (!navigation.isFocused()) return;
    if (title) openTitle(navigation, kind, title);
    else if (row.banner) openBanner(navigation, row.banner);
  };
  return {
    // Let the slide render its pressed state first.
    pressSlide: () => requestAnimationFrame(openSlide),
    pressService: () => {
      if (!title) return;
      if (!canOfferPlans(title) || hasActivePlan(store.getState())) return openTitle(navigation, kind, title);
      reportPlansFromTitle(kind, title);
      openPlans(navigation, title);
    },
  };
}
