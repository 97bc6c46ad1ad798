import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { parsePlanLink } from './planLink';

test.each([
  ['strimzo://plans/gold/SAVE20', { planCode: 'gold', coupon: 'SAVE20' }],
  [`${config.WEB_SITE_ROOT}plans/gold/SAVE20/more`, { planCode: 'gold', coupon: 'SAVE20' }],
  ['strimzo://plans/gold/SAVE20?utm_source=mail', { planCode: 'gold', coupon: 'SAVE20' }],
  ['strimzo://plans/gold', { planCode: 'gold' }],
  ['strimzo://plans/gold/', { planCode: 'gold' }],
  ['strimzo://plans/', undefined],
  ['https://elsewhere.example/plans/gold', undefined],
  [undefined, undefined],
])('parses the plan link %s as $1', (link, plan) => expect(parsePlanLink(link)).toEqual(plan));
