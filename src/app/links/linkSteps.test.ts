import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { linkSteps, pushClickSteps, type LinkStep } from './linkSteps';
import { resolveDeepLinkRoute, type LinkUser } from './linkTargets';
import { repetitionOfPush } from './repetitionOfPush';

const SITE = config.WEB_SITE_ROOT;
const guest: LinkUser = { hasPurchased: false, hasProfile: false };
const member: LinkUser = { hasPurchased: false, hasProfile: true };
const subscriber: LinkUser = { hasPurchased: true, hasProfile: true, planCode: 'gold' };
const freePackUser: LinkUser = { hasPurchased: true, hasProfile: true, planCode: 'strimzo_one' };

test.each([
  [`${SITE}movie/the-monsoon-line/m12`, guest, 'MovieDetail'],
  ['strimzo://amp/show/the-tide/s4', guest, 'ShowDetail'],
  [`${SITE}amp/web-series/the-tide/s4`, guest, 'WebSeriesDetail'],
  [`${SITE}photo-gallery/news/red-carpet`, guest, 'NewsDetails'],
  [`${SITE}review/a-fine-film`, guest, 'ReviewDetails'],
  [`${SITE}people/asha-menon/p9`, guest, 'CastDetail'],
  [`${SITE}amp/people/asha-menon/p9`, guest, 'NewsDetails'],
  [`https://${config.WEB_SITE_DOMAIN}//ott-releases-streaming-now-this-week-watch-online`, guest, 'New'],
  [`${SITE}profile`, guest, 'SignInOrRegister'],
  [`${SITE}profile`, member, 'Settings'],
  [`${SITE}plans/gold/SAVE20`, guest, 'SubscriptionPlanPage'],
  [`${SITE}plans/gold/SAVE20`, freePackUser, 'SubscriptionPlanPage'],
  [`${SITE}plans/gold/SAVE20`, subscriber, 'MainStack'],
  [`${SITE}mysubscription/`, subscriber, 'MySubscription'],
  [`${SITE}activate`, guest, 'TVActivationPage'],
  ['https://elsewhere.example/movie/1', guest, 'NewsDetails'],
  [`https://elsewhere.example/?next=${SITE}movie/the-tide/m1`, guest, 'NewsDetails'],
  [`${SITE.slice(0, -1)}.elsewhere.example/movie/the-tide/m1`, guest, 'NewsDetails'],
  ['javascript:alert(1)', guest, 'NewsDetails'],
  ['', guest, 'NewsDetails'],
])('%s leads to the right page', (link, user, route) => expect(resolveDeepLinkRoute(link, user)).toBe(route));

/** The short form in which the tables below name what happens. */
const outcome = (steps: LinkStep[]) =>
  steps.map((step) => {
    if (step.type === 'navigate') {
      const { screen } = (step.params ?? {}) as { screen?: string };
      return screen ? `${step.name}/${screen}` : step.name;
    }
    return step.address;
  });

test.each([
  ['a film', `${SITE}movie/a/m1`, guest, ['MovieDetail']],
  ['a film, by the scheme', 'strimzo://movie/a/m1', guest, ['MovieDetail']],
  ['a person', `${SITE}people/asha-menon/p9`, guest, ['CastDetail']],
  ['a tournament', `${SITE}tournament/cup/t1`, guest, ['SportsDetail']],
  ['a review', `${SITE}review/a?x=1`, guest, ['ReviewDetails']],
  ['news, by the scheme', 'strimzo://news/a?b=c', guest, ['MainStack/Premium', `${SITE}news/a?b=c`]],
  ['For You', `${SITE}foryou`, guest, ['ForYou']],
  ['premium', `${SITE}premium/`, guest, ['MainStack/Premium']],
  ['the profile of a guest', `${SITE}profile`, guest, ['SignInOrRegister']],
  ['the profile of a member', `${SITE}profile`, member, ['Settings']],
  ['plans for a subscriber', `${SITE}plans/gold`, subscriber, ['MainStack/Premium']],
  ['nothing', '', guest, []],
])('link to %s', (_target, link, user, steps) => expect(outcome(linkSteps(link, user))).toEqual(steps));

test.each([
  ['premium', `${SITE}premium/`, ['MainStack/Premium']],
  ['a page below premium', `${SITE}premium/gold`, ['MainStack']],
  ['an article', `${SITE}news/a?b=c`, [`${SITE}news/a?b=c`]],
  ['another site', 'https://elsewhere.example/offer', ['https://elsewhere.example/offer']],
])('push to %s', (_target, link, steps) => expect(outcome(pushClickSteps(link, guest))).toEqual(steps));

test('a push to a title names the service and the title', () => {
  expect(pushClickSteps('strimzo://show/service7/the-tide/s4', guest)).toEqual([
    {
      type: 'navigate',
      name: 'MovieDetail',
      params: expect.objectContaining({
        contentType: 'movie',
        providerId: 'service7',
        seoUrl: 'the-tide/s4',
        item: { strimzo_id: 's4' },
      }),
    },
  ]);
});

test.each([
  ['a query', `${SITE}plans/gold/SAVE20?utm=mail`, { seoUrl: `${SITE}plans/gold/SAVE20` }],
  [
    'the fast mobile site',
    `${SITE}amp/web-series/the-tide/s4`,
    { seoUrl: `${SITE}web-series/the-tide/s4`, contentType: 'web-series', item: { strimzo_id: 's4' } },
  ],
  [
    'the scheme',
    'strimzo://subscriptions/sonyliv/home',
    { partnerDetails: { name: 'Sony', seourl: 'sonyliv/home' } },
  ],
  [
    'the service before the title',
    'strimzo://show/service7/the-tide/s4',
    { seoUrl: 'the-tide/s4', providerId: 'service7', contentType: 'show' },
  ],
])('a link with %s carries what its page needs', (_form, link, params) =>
  expect(linkSteps(link, guest)).toMatchObject([{ params }]),
);

test('what a tapped push repeats is one tap, in either order, and the same link counts again later', () => {
  let now = 0;
  const isRepetition = repetitionOfPush(() => now);
  expect(isRepetition('push', 'strimzo://premium/')).toBe(false);
  expect(isRepetition('link', 'strimzo://movie/a/m1')).toBe(false);
  expect(isRepetition('link', 'strimzo://premium/?from=push')).toBe(true);
  expect(isRepetition('link', 'strimzo://premium/')).toBe(false);
  expect(isRepetition('push', 'strimzo://premium/')).toBe(true);

  expect(isRepetition('push', 'strimzo://movie/a/m1')).toBe(false);
  now = 60_000;
  expect(isRepetition('link', 'strimzo://movie/a/m1')).toBe(false);
});
