import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { parsePlanLink } from './planLink';

test.each([
  ['strimzo://plans/gold/SAVE20', { planCode: 'gold', coupon: 'SAVE20' }],
  [`${config.WEB_SITE_ROOT}plans/gold/SAVE20/more`, { planCode: 'gold', coupon: 'SAVE20' }],
  ['strimzo://plans/gold/SAVE20?utm_source=mail', { planCode: 'gold', coupon: 'SAVE20' }],
  ['strimzo://plans/gold', { planCode: 'gold' }],
  ['strimzo://plans/gold/', { planCode: 'gold' }],
])('reads the plan and any coupon from %s', (link, planLink) =>
  expect(parsePlanLink(link)).toEqual(planLink),
);

test.each([
  ['a link to all plans', 'strimzo://plans/'],
  ["another site's link", 'https://elsewhere.example/plans/gold'],
  ['a missing link', undefined],
])('finds no plan in %s', (_case, link) => expect(parsePlanLink(link)).toBeUndefined());
