import { banners } from '../catalogue/banners.mjs';
import { interviews, listicles, news, podcasts, quizzes, reviews } from '../catalogue/editorial.mjs';
import { largestPlan, plans } from '../catalogue/plans.mjs';
import { dayFromToday } from '../catalogue/random.mjs';
import { openServices, partners, providerRecord } from '../catalogue/services.mjs';
import { matchesAhead, tournaments } from '../catalogue/sports.mjs';
import {
  hasFreeSeason,
  isFree,
  isGenre,
  isOfKind,
  isOut,
  isSeries,
  speaks,
  titleCard,
  titleCountsOf,
  titleRow,
  titles,
  wordless,
} from '../catalogue/titles.mjs';
import { listed } from '../catalogue/vocabulary.mjs';
import { sortTitles } from './filterTitles.mjs';
import { rankedPage } from './paging.mjs';
import { premiumRows, premiumWidgets } from './premium.mjs';

/**
 * Home from top to bottom: title, section, template. The rows of each section are in `SECTIONS` below. Ads have an ad
 * unit path and a size instead. The first seven render at once, and `e2e/home.test.ts` relies on them, so add new ones
 * further down.
 */
const WIDGETS = [
  ['Featured', 'Featured', 'mix_search', { content_type: 'mix_search' }],
  ['Recommended For You', 'widget_for_you', 'movies_widget'],
  ['Trending Today', 'Trending', 'movies_widget', { is_language_specific: true }],
  ['Streaming Services', 'Provider', 'streaming_service_round_widget'],
  // The app links this section to the calendar of new releases, and all others to a list.
  ['New Releases', 'widget-6', 'movies_widget'],
  ['OTT Newsroom', 'News', 'news_widget'],
  ['Free Movies', 'widget_free_movies', 'movies_widget'],
  ['Plans For Every Evening', 'subscription_plans', 'subscription_plan_list'],
  ["Editor's Choice", "Editor's Choice", 'movies_widget'],
  ['Trailers', 'widget_trailers', 'movies_widget'],
  ['Live And Coming Up', 'widget-sports', 'movies_widget'],
  ['Critics Have Spoken', 'Reviews', 'reviews_widget'],
  ['Coming soon', 'widget-5', 'movies_widget'],
  [
    'Monsoon Offer',
    'ads-1',
    'ads_widget',
    { ad_code: '/00000000/Strimzo_Home_Promotion', ad_size: '345x150', content_type: 'ads_promotion' },
  ],
  ['Our Partners', 'plan_partners', 'providers'],
  ['Series To Get Lost In', 'widget-7', 'movies_widget'],
  ['Quiz Time', 'widget_quiz', 'Quiz_widget'],
  ['Short Films', 'widget_short_films', 'movies_widget'],
  ['', 'sign_up', 'sign_up_widget'],
  ['Free Shows', 'widget_free_shows', 'movies_widget'],
  ['In Conversation', 'Interviews', 'interviews_widget'],
  ['Top Documentaries', 'Top documentaries', 'movies_widget'],
  ['Lists To Argue About', 'Listicles', 'listicles_widget'],
  [
    'Advertisement',
    'ads-2',
    'ads_widget',
    { ad_code: '/00000000/Strimzo_Home_Middle', ad_size: 'MEDIUM_RECTANGLE' },
  ],
  ['From The South', 'widget-south', 'movies_widget'],
  ['Listen In', 'widget_podcast', 'Podcast_widget'],
  ['Laugh It Off', 'widget-comedy', 'movies_widget'],
];

const widgetEntry = ([title, section, template_name, more]) => ({
  title,
  section,
  template_name,
  content_type: '',
  ad_code: '',
  ad_size: '',
  is_language_specific: false,
  ...more,
});

const withNames = (...names) => names.map((name) => titles.find((title) => title.name === name));

const rowsOf = (field, list) => list.map((record) => ({ [field]: record }));
const slide = (content_type, record) => ({ content_type, [content_type]: record });
const titleSlides = (...names) =>
  withNames(...names).map((title) => slide(isSeries(title) ? 'show' : 'movie', titleCard(title)));
const youngest = sortTitles(titles.filter(isOut), 'first_day');
const comingSoon = titles
  .filter(({ release_date }) => release_date > dayFromToday(0))
  .sort((a, b) => a.release_date.localeCompare(b.release_date));

const onFrontPage = new Set();
/**
 * Returns the rows of a section, starting with titles that no earlier section starts with, so that Home doesn't repeat
 * itself. Add new sections below the existing ones, or they'd change how those start.
 */
function freshRows(list) {
  const fresh = list.filter((title) => !onFrontPage.has(title));
  const familiar = list.filter((title) => onFrontPage.has(title));
  fresh.slice(0, 10).forEach((title) => onFrontPage.add(title));
  return [...fresh, ...familiar].map(titleRow);
}

const featured = [
  ...titleSlides('Raat Pali', 'Orbit for Two'),
  slide('banner', banners[0]),
  ...titleSlides('Pandiya Puyal', 'Howrah Bridge Blues'),
  slide('sport', tournaments[0]),
  ...titleSlides('Jugni Express'),
  slide('banner', banners[2]),
  ...titleSlides('Malenadu Files', 'Sanchari Thoni'),
  slide('banner', banners[1]),
];

/** On Home, one plan has its own picture. The others use the app's colors. */
const withAppColours = (plan) =>
  plan.plan_code === 'strimzo_sports' ? plan : { ...plan, subscription_plan_background_image: [] };

const providerRows = (services) =>
  services.map((service) => ({ provider: providerRecord(service, titleCountsOf(service)) }));

/** @type {Record<string, object[]>} rows by section name */
const SECTIONS = {
  Featured: featured,
  "Editor's Choice": freshRows(
    withNames(
      'Mazhayude Kanakku',
      'Shesh Tram',
      'Aakhri Mehfil',
      'Tractor To Toronto',
      'Deccan Deluxe',
      'Madurai 625',
      'Udaan 1911',
      'Kuashar Chithi',
      'Vetri Vaasal',
    ),
  ),
  Trending: freshRows(sortTitles(youngest.slice(0, 200), 'rating')),
  'widget-6': freshRows(youngest),
  'widget-5': freshRows(comingSoon),
  'Movies & Shows': titles.slice(10, 160).map(titleRow),
  widget_free_movies: freshRows(titles.filter((title) => !isSeries(title) && isFree(title))),
  widget_free_shows: freshRows(titles.filter((title) => isSeries(title) && isFree(title))),
  widget_trailers: freshRows(youngest.slice(0, 60)),
  widget_short_films: freshRows(titles.filter(isOfKind('short_film'))),
  'Top documentaries': freshRows(titles.filter(isOfKind('documentary'))),
  // The app's cards say that a season is free.
  'widget-7': freshRows(titles.filter(hasFreeSeason)),
  'widget-south': freshRows(titles.filter(speaks('Tamil', 'Telugu', 'Malayalam', 'Kannada'))),
  'widget-comedy': freshRows(titles.filter(isGenre('Comedy'))),
  get 'widget-sports'() {
    const ahead = matchesAhead();
    return rowsOf(
      'sport',
      tournaments.flatMap((tournament, index) => [ahead[index], tournament]),
    );
  },
  subscription_plans: rowsOf(
    'subscription_plan',
    plans.filter((plan) => !plan.free_plan).map(withAppColours),
  ),
  plan_partners: providerRows(partners).slice(0, 8),
  News: rowsOf('news', news),
  widget_quiz: rowsOf('news', quizzes),
  widget_podcast: rowsOf('news', podcasts),
  Interviews: rowsOf('news', interviews),
  Listicles: rowsOf('listicle', listicles),
  Reviews: rowsOf('review', reviews),
};
const EVERY_SERVICE = providerRows(openServices);

/** Subscribers are offered an upgrade, unless they have the largest plan. */
const canUpgrade = ({ plans: [plan] }) =>
  plan?.status === 'live' && plan.providers?.length < largestPlan.providers.length;

function rowsFor(request) {
  const { query, headers, state } = request;
  if (query.module_name === 'Subscription') return premiumRows(request);
  if (query.module_name === 'Providers') return EVERY_SERVICE;
  const rows = SECTIONS[query.section] ?? [];
  const hasOffer = query.section === 'plan_partners' && canUpgrade(state.person(headers));
  return hasOffer ? [...rows, { upgrade_plan: true }] : rows;
}

/** Full lists darken the bottom of their posters, where the text would be. */
const wordlessRow = ({ movie, show, sport, ...row }) => ({
  ...row,
  ...(movie && { movie: wordless(movie) }),
  ...(show && { show: wordless(show) }),
  ...(sport && { sport: wordless(sport) }),
});

function ranking(request) {
  const { query } = request;
  const languages = listed(query.language);
  const languageOf = (row) => (row.movie ?? row.show)?.primary_language.name.toLowerCase();
  const spoken = rowsFor(request).filter(
    (row) => !languageOf(row) || !languages.length || languages.includes(languageOf(row)),
  );
  const isWholeList = query.limit > 10;
  return rankedPage(isWholeList ? spoken.map(wordlessRow) : spoken, query);
}

// Home keeps its cache until this changes, once a day.
const lastSync = () => `${new Date().toISOString().slice(0, 10)}T05:00:00+05:30`;

export const homeRoutes = {
  'GET content/v3/mobile/home/sync': () => ({ sync: { sync_triggered_at: lastSync() } }),
  'GET content/v2.1/mobile/widget/list': ({ query }) =>
    query.menu === 'Subscription'
      ? premiumWidgets()
      : { result: [{ active: query.menu === 'Home' ? WIDGETS.map(widgetEntry) : [] }] },
  'GET content/v2.1/mobile/ranking': ranking,
  'GET content/v3.1/mobile/ranking': ranking,
  'GET content/v2.1/mobile/ranking/becauseyouwatched': ({ query, headers, state }) => {
    const watched = [...state.person(headers).progress.keys()];
    const rest = titles.filter((title) => !watched.includes(title.strimzo_id));
    return rankedPage(rest.slice(20, 60).map(titleRow), query);
  },
};
