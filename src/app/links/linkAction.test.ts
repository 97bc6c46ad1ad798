import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getLinkAction, getPushClickAction, type LinkAction } from './linkAction';
import { getTargetRoute, type LinkUser } from './linkTargets';
import { parseLink } from './parseLink';

const SITE = config.WEB_SITE_ROOT;
const guest: LinkUser = { hasPlan: false, hasClientId: false };
const signedInUser: LinkUser = { hasPlan: false, hasClientId: true };
const subscriber: LinkUser = { hasPlan: true, hasClientId: true };
const USERS = {
  'a guest': guest,
  'a signed-in user': signedInUser,
  'a subscriber': subscriber,
  'a free pack user': { hasPlan: true, hasClientId: true, hasFreePack: true },
};

test.each<[link: string, user: keyof typeof USERS, route: string]>([
  [`${SITE}movie/the-monsoon-line/m12`, 'a guest', 'MovieDetail'],
  ['strimzo://amp/show/the-tide/s4', 'a guest', 'ShowDetail'],
  [`${SITE}amp/web-series/the-tide/s4`, 'a guest', 'WebSeriesDetail'],
  ['strimzo://short_film/service7/low-tide/f2', 'a guest', 'ShortFilmDetail'],
  [`${SITE}documentary/the-last-lighthouse/d8`, 'a guest', 'DocumentaryDetail'],
  [`${SITE}review/a-fine-film`, 'a guest', 'ReviewDetails'],
  [`${SITE}people/asha-menon/p9`, 'a guest', 'CastDetail'],
  [`https://${config.WEB_SITE_DOMAIN}//ott-releases-streaming-now-this-week-watch-online`, 'a guest', 'New'],
  [`${SITE}profile`, 'a guest', 'SignInOrRegister'],
  [`${SITE}profile`, 'a signed-in user', 'Settings'],
  [`${SITE}plans/gold/SAVE20`, 'a guest', 'SubscriptionPlanPage'],
  [`${SITE}plans/gold/SAVE20`, 'a free pack user', 'SubscriptionPlanPage'],
  [`${SITE}plans/gold/SAVE20`, 'a subscriber', 'MainStack'],
  [`${SITE}plans`, 'a guest', 'SubscriptionPlanPage'],
  [`${SITE}mysubscription/`, 'a subscriber', 'MySubscription'],
  [`${SITE}mysubscription/`, 'a signed-in user', 'MainStack'],
  [`${SITE}tv-shows/the-tide/s4`, 'a guest', 'TVShowsDetail'],
  [`${SITE}home-see-all?section=Trending`, 'a guest', 'SeeAll'],
  [`${SITE}activate`, 'a guest', 'TVActivationPage'],
  [`${SITE}activate`, 'a signed-in user', 'TVLogin'],
  [SITE, 'a guest', 'MainStack'],
])('the link "%s" takes %s to %s', (link, user, route) =>
  expect(getTargetRoute(parseLink(link).path, USERS[user])).toBe(route),
);

test.each([
  `${SITE}photo-gallery/news/red-carpet`,
  `${SITE}amp/people/asha-menon/p9`,
  // The website's list of movies.
  `${SITE}movie/`,
  'https://elsewhere.example/movie/1',
  `https://elsewhere.example/?next=${SITE}movie/the-tide/m1`,
  `${SITE.slice(0, -1)}.elsewhere.example/movie/the-tide/m1`,
  'javascript:alert(1)',
  '',
])('the link "%s" opens no page in the app', (link) =>
  expect(getTargetRoute(parseLink(link).path, guest)).toBeUndefined(),
);

const TIDE_PARAMS = { seoUrl: `${SITE}movie/the-tide/m1`, providerId: '', item: { strimzo_id: 'm1' } };
const TIDE_PARAMS_WITH_SERVICE = { ...TIDE_PARAMS, providerId: 'service7' };

test.each([
  [`${SITE}movie/the-tide/m1`, TIDE_PARAMS],
  [`${SITE}movie/the-tide/m1/`, TIDE_PARAMS],
  [`${SITE}movie/the-tide/m1#reviews`, TIDE_PARAMS],
  [`${SITE}movie/the-tide/m1/?utm_source=mail&next=https://a.example//b#reviews`, TIDE_PARAMS],
  [`${SITE}/movie//the-tide/m1`, TIDE_PARAMS],
  [`${SITE}amp/movie/the-tide/m1`, TIDE_PARAMS],
  [`${config.WEB_APP_BASE_URL}/movie/the-tide/m1?utm_source=android&utm_medium=share-cta`, TIDE_PARAMS],
  [SITE.replace('https', 'http') + 'movie/the-tide/m1', TIDE_PARAMS],
  [`HTTPS://${config.WEB_SITE_DOMAIN.toUpperCase()}/movie/the-tide/m1`, TIDE_PARAMS],
  [` ${SITE}movie/the-tide/m1\n`, TIDE_PARAMS],
  ['strimzo://movie/the-tide/m1?utm_source=push', TIDE_PARAMS],
  ['strimzo:///amp/movie/the-tide/m1/', TIDE_PARAMS],
  ['strimzo://movie/service7/the-tide/m1', TIDE_PARAMS_WITH_SERVICE],
  ['strimzo://movie/service7/the-tide/m1?utm_source=push', TIDE_PARAMS_WITH_SERVICE],
  ['strimzo://movie/service7/the-tide/m1/#reviews', TIDE_PARAMS_WITH_SERVICE],
])('opens the film from a link or a push: %j', (link, params) => {
  const expectedAction = { name: 'MovieDetail', params };
  expect(getLinkAction(link, guest)).toMatchObject(expectedAction);
  expect(getPushClickAction(link, guest)).toMatchObject(expectedAction);
});

function describeAction(action: LinkAction) {
  if (action.type === 'openInBrowser') return action.url;
  const { screen } = (action.params ?? {}) as { screen?: string };
  return screen ? `${action.name}/${screen}` : action.name;
}

test.each([
  ['a film', 'MovieDetail', `${SITE}movie/a/m1`, guest],
  ['a tournament', 'SportsDetail', `${SITE}tournament/cup/t1`, guest],
  ['a review', 'ReviewDetails', `${SITE}review/a?x=1`, guest],
  [
    'an article with a double slash in its query',
    `${SITE}news/a/?b=//c#d`,
    'strimzo://news/a/?b=//c#d',
    guest,
  ],
  ['an article with a service in its path', `${SITE}news/a/n1`, 'strimzo://news/service7/a/n1', guest],
  ['an AMP article from a campaign', `${SITE}news/a/n1?b=c`, 'strimzo://amp/news/service7/a/n1/?b=c', guest],
  ['an article on the website', `${SITE}news/a/n1`, `${SITE}news/a/n1`, guest],
  ['an interview', `${SITE}interviews/a/i1`, 'strimzo://interviews/a/i1', guest],
  ['a shared article', `${SITE}news/a/n1`, `${config.WEB_APP_BASE_URL}/news/a/n1`, guest],
  ['another site', 'https://elsewhere.example//offer/', 'https://elsewhere.example//offer/', guest],
  ['For You', 'ForYou', `${SITE}foryou`, guest],
  ['the Premium tab', 'MainStack/Premium', `${SITE}premium/`, guest],
  ['the Premium tab from a campaign', 'MainStack/Premium', 'strimzo://premium/?utm_source=push', guest],
  ['a subpage of the Premium tab', 'MainStack/Premium', `${SITE}premium/gold`, guest],
  ['the profile of a signed-in user', 'Settings', `${SITE}profile`, signedInUser],
  ['a plan, tapped by a subscriber,', 'MainStack/Premium', `${SITE}plans/gold`, subscriber],
])('a link or push to %s opens %s', (_case, action, link, user) => {
  expect(describeAction(getLinkAction(link, user))).toBe(action);
  expect(describeAction(getPushClickAction(link, user))).toBe(action);
});

test('opens a show on MovieDetail if the link in a push names its service', () => {
  expect(getPushClickAction('strimzo://show/service7/the-tide/s4', guest)).toMatchObject({
    name: 'MovieDetail',
    params: {
      contentType: 'movie',
      providerId: 'service7',
      seoUrl: `${SITE}show/the-tide/s4`,
      item: { strimzo_id: 's4' },
    },
  });
});

test.each([
  ['a query', `${SITE}plans/gold/SAVE20?utm=mail`, { seoUrl: `${SITE}plans/gold/SAVE20` }],
  [
    'an AMP path',
    `${SITE}amp/web-series/the-tide/s4`,
    { seoUrl: `${SITE}web-series/the-tide/s4`, contentType: 'web-series', item: { strimzo_id: 's4' } },
  ],
  [
    "the app's scheme",
    'strimzo://subscriptions/sonyliv/home',
    { partnerDetails: { name: 'Sony', seourl: 'sonyliv/home' } },
  ],
  [
    "a service that the app doesn't recognise",
    `${SITE}subscriptions/novel-tv/home`,
    { partnerDetails: { name: 'Novel Tv', seourl: 'novel-tv/home' } },
  ],
  [
    'a double slash',
    `${SITE}/subscriptions/zee5/`,
    { seoUrl: `${SITE}subscriptions/zee5`, partnerDetails: { name: 'Zee', seourl: 'zee5/' } },
  ],
  // With an `item`, a link could open a second copy of the page that is already open.
  ['only a page name', `${SITE}foryou`, { item: undefined }],
  [
    'a double slash in its query',
    'strimzo://subs-see-all/?a=//b',
    { event: { url: `${SITE}subs-see-all/?a=//b` } },
  ],
  [
    'a service before the title',
    'strimzo://show/service7/the-tide/s4',
    { seoUrl: `${SITE}show/the-tide/s4`, providerId: 'service7', contentType: 'show' },
  ],
])('creates the page params from a link with %s', (_case, link, params) =>
  expect(getLinkAction(link, guest)).toMatchObject({ params }),
);
