import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';

const onTheSite = `${config.WEB_SITE_ROOT}plans/`;
const IN_THE_APP = 'strimzo://plans/';

/** Where a shared plan is found; the code of one plan can follow. */
export const plansLink = () => (platformName() === 'android' ? onTheSite : IN_THE_APP);

type PlanLink = { planCode: string; coupon?: string };

/** The plan that a link names ("plans/PLAN/COUPON"), if it names one. */
export function planOfLink(link = ''): PlanLink | undefined {
  const start = [onTheSite, IN_THE_APP].find((address) => link.includes(address));
  if (!start) return undefined;
  const [planCode, coupon] = link.replace(start, '').split(/[?#]/)[0].split('/');
  // A slash at the end is no coupon.
  return planCode ? { planCode, coupon: coupon || undefined } : undefined;
}
