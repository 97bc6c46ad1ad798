import { logREAnalytics } from '@/account/recommendationEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { BannerTarget } from '@/components/slide/slides';
import {
  getBannerEventLabel,
  getBannerEventAction,
  getTitleEventAction,
} from '@/components/slide/slideEventParams';
import type { BannerRecord, TitleRecord } from '@/constants/records';
import { getTitleId } from '@/utils/title/titleFacts';

const PREMIUM_CAROUSEL_EVENT = 'subscriptions_carousel';
const PARTNER_PAGE = 'ChannelPartnerDetails';

const getCarouselEvent = (routeName: string) =>
  routeName === PARTNER_PAGE ? 'provider_page_carousel' : PREMIUM_CAROUSEL_EVENT;

type SlideClick = { action: string; label: string; value: string };

const reportToAnalytics = (event: string, { action, label, value }: SlideClick) =>
  analyticsTracker.track(event, {
    eventAction: action,
    eventLabel: label,
    eventValue: value,
  });

const reportToRecommender = (event: string, click: SlideClick, formatted_id: string, page_name: string) =>
  logREAnalytics(event, {
    event_category: event,
    event_action: click.action,
    event_label: click.label,
    event_value: click.value,
    formatted_id,
    page_name,
  });

export function reportTitleSlideClick(contentType: string, title: TitleRecord, routeName: string): void {
  const event = getCarouselEvent(routeName);
  const click = {
    action: getTitleEventAction(contentType, title),
    label: `plain/${title.name ?? ''}`,
    value: getTitleId(title) ?? '',
  };
  reportToAnalytics(event, click);
  reportToRecommender(event, { ...click, action: 'banner_click' }, getFormattedMovieId(title), routeName);
}

/**
 * Reports a tap on a banner. Articles count as clicks on the Premium carousel, even on a partner's page. On the Premium
 * tab, taps on other banners are also reported as steps towards buying a plan.
 */
export function reportBannerSlideClick(banner: BannerRecord, target: BannerTarget, routeName: string): void {
  const bannerId = banner._id ?? '';
  const click = { action: getBannerEventAction(banner), label: getBannerEventLabel(banner), value: bannerId };
  if (target.kind === 'article') {
    reportToAnalytics(PREMIUM_CAROUSEL_EVENT, click);
    reportToRecommender(PREMIUM_CAROUSEL_EVENT, click, bannerId, routeName);
    return;
  }
  if (routeName !== PARTNER_PAGE) {
    const leadsToAllPlans = banner.cta_mobile?.trim().toLowerCase() === '/plans';
    reportSubscriptionStep(
      leadsToAllPlans ? 'subscription_journey_started' : 'subscription_plan_selected',
      'premium_page_carousel_banner',
      leadsToAllPlans
        ? { eventLabel: '', eventValue: '' }
        : { eventLabel: click.label, eventValue: click.value },
    );
  }
  reportToRecommender(getCarouselEvent(routeName), { ...click, action: 'banner_click' }, bannerId, routeName);
}
