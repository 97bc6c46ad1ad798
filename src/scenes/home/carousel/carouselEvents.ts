import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import {
  getBannerEventLabel,
  getBannerEventAction,
  getTitleEventAction,
} from '@/components/slide/slideEventParams';
import type { BannerRecord, TitleRecord } from '@/constants/records';
import { getTitleId } from '@/utils/title/titleFacts';

const EVENT_LOCATION = 'home_page_carousel_banner';
const orEmpty = (value?: string) => value ?? '';

const reportClick = (eventAction: string, eventLabel: string, eventValue: string) =>
  analyticsTracker.track('home_carousel', {
    eventAction,
    eventLabel,
    eventValue,
  });

export const reportCarouselTitleClick = (contentType: string, title: TitleRecord) =>
  reportClick(
    getTitleEventAction(contentType, title),
    `plain/${orEmpty(title.name)}`,
    orEmpty(getTitleId(title)),
  );

export const reportContentBannerClick = (banner: BannerRecord) =>
  reportClick(getBannerEventAction(banner), getBannerEventLabel(banner), orEmpty(banner._id));

export const reportAllPlansBannerClick = (banner: BannerRecord) =>
  reportSubscriptionStep('subscription_journey_started', EVENT_LOCATION, {
    eventLabel: `/${getBannerEventLabel(banner)}`,
    eventValue: orEmpty(banner._id),
  });

export const reportPlanBannerClick = (banner: BannerRecord) =>
  reportSubscriptionStep('subscription_plan_selected', EVENT_LOCATION, {
    eventLabel: getBannerEventLabel(banner),
    eventValue: orEmpty(banner._id),
  });

export const reportSubscribeClick = (contentType: string, title: TitleRecord) =>
  reportSubscriptionStep('subscription_journey_started', EVENT_LOCATION, {
    eventLabel: `/${contentType}/${orEmpty(title.name)}`,
    eventValue: orEmpty(title._id),
  });
