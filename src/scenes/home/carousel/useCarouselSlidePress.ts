import { hasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { canOfferPlans } from '@/account/plans/planCoverage';
import { openPlansForTitle } from '@/components/plan/openPlan';
import { getBannerTarget, getSlideTitle, type BannerTarget } from '@/components/slide/slides';
import { openBannerTarget, openTitleSlide } from '@/components/slide/openSlide';
import type { BannerRecord, RankingEntry, TitleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation, type AppNavigation } from '@/utils/appNavigation';
import {
  reportContentBannerClick,
  reportCarouselTitleClick,
  reportPlanBannerClick,
  reportAllPlansBannerClick,
  reportSubscribeClick,
} from './carouselEvents';

function openTitle(navigation: AppNavigation, contentType: string, title: TitleRecord): void {
  reportCarouselTitleClick(contentType, title);
  openTitleSlide(navigation, contentType, title);
}

const BANNER_CLICK_REPORTERS: Record<BannerTarget['kind'], (banner: BannerRecord) => void> = {
  title: reportContentBannerClick,
  article: reportContentBannerClick,
  plan: reportPlanBannerClick,
  plans: reportAllPlansBannerClick,
};

function openBanner(navigation: AppNavigation, banner: BannerRecord): void {
  const plans = getPlansOnSale(store.getState());
  const target = getBannerTarget(banner.cta_mobile ?? '', plans, config.STAGING_WEB_SITE_URL);
  BANNER_CLICK_REPORTERS[target.kind](banner);
  openBannerTarget(navigation, target);
}

/** Returns the press handlers of a slide and of its `WatchActionButton`. */
export function useCarouselSlidePress(entry: RankingEntry) {
  const navigation = useAppNavigation();
  const contentType = entry.content_type ?? '';
  const title = getSlideTitle(entry);

  const openSlide = () => {
    if (!navigation.isFocused()) return;
    if (title) openTitle(navigation, contentType, title);
    else if (entry.banner) openBanner(navigation, entry.banner);
  };
  return {
    // Let the slide render its pressed state first.
    handleSlidePress: () => requestAnimationFrame(openSlide),
    handleActionPress: () => {
      if (!title) return;
      // On the title's page, the user can play it or upgrade their plan.
      if (!canOfferPlans(title) || hasActiveOrLoadingPlan(store.getState()))
        return openTitle(navigation, contentType, title);
      reportSubscribeClick(contentType, title);
      openPlansForTitle(navigation, title);
    },
  };
}
