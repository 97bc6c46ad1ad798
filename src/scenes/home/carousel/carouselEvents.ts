import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import { getBannerLabel, getBannerSlidePath, getTitleSlidePath } from '@/components/slide/slideClicks';
import type { BannerRecord, TitleRecord } from '@/constants/records';
import { titleId } from '@/utils/title/titleFacts';

const EVENT_LOCATION = 'home_page_carousel_banner';
const text = (value?: string) => value ?? '';

const trackClick = (eventAction: string, eventLabel: string, eventValue: string) =>
  analyticsTracker.track('home_carousel', {
    eventAction,
    eventLabel,
    eventValue,
  });

export const reportCarouselTitle = (kind: string, title: TitleRecord) =>
  trackClick(getTitleSlidePath(kind, title), `plain/${text(title.name)}`, text(titleId(title)));

export const reportCarouselBanner = (banner: BannerRecord) =>
  trackClick(getBannerSlidePath(banner), getBannerLabel(banner), text(banner._id));

export const reportPlansFromBanner = (banner: BannerRecord) =>
  reportSubscriptionStep('subscription_journey_started', EVENT_LOCATION, {
    eventLabel: `/${getBannerLabel(banner)}`,
    eventValue: text(banner._id),
  });

export const reportPlanFromBanner = (banner: BannerRecord) =>
  reportSubscriptionStep('subscription_plan_selected', EVENT_LOCATION, {
    eventLabel: getBannerLabel(banner),
    eventValue: text(banner._id),
  });

export const reportPlansFromTitle = (kind: string, title: TitleRecord) =>
  reportSubscriptionStep('subscription_journey_started', EVENT_LOCATION, {
    eventLabel: `/${kind}/${text(title.name)}`,
    eventValue: text(title._id),
  });
