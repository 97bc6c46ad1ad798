import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';

const onTheSite = `${config.WEB_SITE_ROOT}plans/`;
const IN_THE_APP = 'strimzo://plans/';

/** The link for sharing all plans. With a plan's code appended, it leads to that plan. */
export const plansLink = () => (platformName() === 'android' ? onTheSite : IN_THE_APP);

type PlanLink = { planCode: string; coupon?: string };

/** Returns the plan that a link names ("plans/PLAN/COUPON"), if any. */
export function planOfLink(link = ''): PlanLink | undefined {
  const start = [onTheSite, IN_THE_APP].find((address) => link.includes(address));
  if (!start) return undefined;
  const [planCode, coupon] = link.replace(start, '').split(/[?#]/)[0].split('/');
  // A trailing slash leaves an empty coupon.
  return planCode ? { planCode, coupon: coupon || undefined } : undefined;
}
