import { analyticsTracker } from '@/analytics/analyticsTracker';
import { trackSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { BannerRecord, TitleRecord } from '@/constants/records';
import { checkStringLength } from '@/utils/titleEvents';
import { titleId } from '@/utils/titleFacts';

const PLACE = 'home_page_carousel_banner';
const text = (value?: string) => value ?? '';

/** The path of a click. A long one keeps only the start of the name. */
function clickPath(kind: string, name: string, service: string): string {
  const path = (shownName: string) => `/banner_click/${kind}/${shownName}/${service}`;
  return checkStringLength(path(name)) ? path(name.slice(0, 25)) : path(name);
}

const trackClick = (eventAction: string, eventLabel: string, eventValue: string) =>
  analyticsTracker.track('home_carousel', {
    eventAction,
    eventLabel,
    eventValue,
  });

const bannerLabel = ({ banner_type, name }: BannerRecord) => `${text(banner_type)}/${text(name)}`;

export const reportCarouselTitle = (kind: string, title: TitleRecord) =>
  trackClick(
    clickPath(kind, text(title.name), text(title.where_to_watch?.[0]?.provider?.name)),
    `plain/${text(title.name)}`,
    text(titleId(title)),
  );

export const reportCarouselBanner = (banner: BannerRecord) =>
  trackClick(clickPath('banner', text(banner.name), ''), bannerLabel(banner), text(banner._id));

export const reportPlansFromBanner = (banner: BannerRecord) =>
  trackSubscriptionStep('subscription_journey_started', PLACE, {
    eventLabel: `/${bannerLabel(banner)}`,
    eventValue: text(banner._id),
  });

export const reportPlanFromBanner = (banner: BannerRecord) =>
  trackSubscriptionStep('subscription_plan_selected', PLACE, {
    eventLabel: bannerLabel(banner),
    eventValue: text(banner._id),
  });

export const reportPlansFromTitle = (kind: string, title: TitleRecord) =>
  trackSubscriptionStep('subscription_journey_started', PLACE, {
    eventLabel: `/${kind}/${text(title.name)}`,
    eventValue: text(title._id),
  });
