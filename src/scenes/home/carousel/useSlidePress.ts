import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { bannerTarget, slideTitle } from '@/components/plan/bannerSlides';
import { openSport } from '@/components/title/openSport';
import type { BannerRecord, RankingRow, TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { config } from '@/platform/config';
import { store } from '@/store/store';
import { useAppNavigation, type AppNavigation } from '@/utils/appNavigation';
import { titleDetailParams } from '@/utils/titleDetailParams';
import {
  reportCarouselBanner,
  reportCarouselTitle,
  reportPlanFromBanner,
  reportPlansFromBanner,
  reportPlansFromTitle,
} from './carouselEvents';

function openTitle(navigation: AppNavigation, kind: string, title: TitleRecord): void {
  reportCarouselTitle(kind, title);
  if (kind === 'sport') return openSport(navigation, title);
  navigation.navigate('MovieDetail', {
    ...titleDetailParams(title, 'Home'),
    showMovieAndTrailerButton: false,
    keywordSearched: '',
  });
}

function openBanner(navigation: AppNavigation, banner: BannerRecord): void {
  const { data: plans } = store.getState().subscriptionPlanCarsuelDataReducer.subscriptionPlanCarsuelData;
  const target = bannerTarget(banner.cta_mobile ?? '', plans, config.STAGING_WEB_SITE_URL);
  switch (target.kind) {
    case 'title':
      reportCarouselBanner(banner);
      navigation.navigate('MovieDetail', {
        seoKey: target.seoKey,
        contentType: 'movie',
        name: '',
        source: 'Home',
        keywordSearched: '',
        providerName: null,
        providerId: null,
      });
      return;
    case 'article':
      reportCarouselBanner(banner);
      void openInAppBrowser(target.link);
      return;
    case 'plan':
      reportPlanFromBanner(banner);
      navigation.navigate('SubscriptionPlanDetail', { item: target.plan });
      return;
    case 'plans':
      reportPlansFromBanner(banner);
      navigation.navigate('SubscriptionPlanPage');
  }
}

/** Where a slide of the carousel leads, and the button on it that offers the service of its title. */
export function useSlidePress(row: RankingRow) {
  const navigation = useAppNavigation();
  const kind = row.content_type ?? '';
  const title = slideTitle(row);

  const openSlide = () => {
    if (title) openTitle(navigation, kind, title);
    else if (row.banner) openBanner(navigation, row.banner);
  };
  return {
    // The pressed look of the slide is drawn first.
    pressSlide: () => requestAnimationFrame(openSlide),
    pressService: () => {
      if (!title) return;
      if (contextStore.getState().showHideHomeScreenCTA) return openTitle(navigation, kind, title);
      reportPlansFromTitle(kind, title);
      navigation.navigate('SubscriptionPlanPage', {
        filter: true,
        filterProviderId: title.where_to_watch?.[0]?.provider?._id,
      });
    },
  };
}
