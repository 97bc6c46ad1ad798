import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';

const WEB_PLANS_URL = `${config.WEB_SITE_ROOT}plans/`;
const APP_PLANS_URL = 'strimzo://plans/';

/** The link for sharing all plans. To share a single plan, append its code. */
export const getPlansLink = () => (platformName() === 'android' ? WEB_PLANS_URL : APP_PLANS_URL);

type PlanLink = { planCode: string; coupon?: string };

/** Reads the plan and the coupon from a link such as "strimzo://plans/PLAN/COUPON". The coupon is optional. */
export function parsePlanLink(link = ''): PlanLink | undefined {
  const baseUrl = [WEB_PLANS_URL, APP_PLANS_URL].find((url) => link.includes(url));
  if (!baseUrl) return undefined;
  const [planCode, coupon] = link.replace(baseUrl, '').split(/[?#]/)[0].split('/');
  // A trailing slash leaves an empty coupon.
  return planCode ? { planCode, coupon: coupon || undefined } : undefined;
}
