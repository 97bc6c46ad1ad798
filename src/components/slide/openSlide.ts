import { openPlan, openPlansForTitle } from '@/components/plan/openPlan';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { openSportsRecord } from '@/components/title/openSportsRecord';
import type { TitleRecord } from '@/constants/records';
import type { AppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import type { BannerTarget } from './slides';

export function openTitleSlide(navigation: AppNavigation, contentType: string, title: TitleRecord): void {
  if (contentType === 'sport') return openSportsRecord(navigation, title);
  navigation.push('MovieDetail', {
    ...getTitleDetailParams(title, 'Home'),
    showMovieAndTrailerButton: false,
    keywordSearched: '',
  });
}

/** Opens what a banner or plan slide leads to. `titleToWatch` is the title that the user wants a plan for, if any. */
export function openBannerTarget(
  navigation: AppNavigation,
  target: BannerTarget,
  titleToWatch?: TitleRecord,
): void {
  switch (target.kind) {
    case 'title':
      navigation.push('MovieDetail', {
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
      void openInAppBrowser(target.link);
      return;
    case 'plan':
      openPlan(navigation, target.plan, titleToWatch);
      return;
    case 'plans':
      openPlansForTitle(navigation, titleToWatch);
  }
}
