import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';

const WEB_PLANS_URL = `${config.WEB_SITE_ROOT}plans/`;
const APP_PLANS_URL = 'strimzo://plans/';

/** The link for sharing all plans. With a plan's code appended, it leads to that plan. */
export const getPlansLink = () => (platformName() === 'android' ? WEB_PLANS_URL : APP_PLANS_URL);

type PlanLink = { planCode: string; coupon?: string };

/** Returns the plan that a link names ("plans/PLAN/COUPON"), if any. */
export function parsePlanLink(link = ''): PlanLink | undefined {
  const start = [WEB_PLANS_URL, APP_PLANS_URL].find((address) => link.includes(address));
  if (!start) return undefined;
  const [planCode, coupon] = link.replace(start, '').split(/[?#]/)[0].split('/');
  // A trailing slash leaves an empty coupon.
  return planCode ? { planCode, coupon: coupon || undefined } : undefined;
}
