import { banners } from '../catalogue/banners.mjs';
import { interviews, listicles, news, podcasts, quizzes, reviews } from '../catalogue/editorial.mjs';
import { largestPlan, plans } from '../catalogue/plans.mjs';
import { getToday } from '../catalogue/dates.mjs';
import { availableServices, partners, toProviderRecord } from '../catalogue/services.mjs';
import { getLiveAndUpcomingMatches, tournaments } from '../catalogue/sports.mjs';
import {
  hasFreeSeason,
  isFree,
  hasGenre,
  isOfType,
  isReleased,
  isSeries,
  isInLanguage,
  toShortTitleRecord,
  countServiceTitlesByType,
  toTitleEntry,
  titles,
  withTextlessPosters,
} from '../catalogue/titles.mjs';
import { parseLowerCaseList } from './parseLowerCaseList.mjs';
import { sortTitles } from './filterTitles.mjs';
import { paginateRanking } from './paging.mjs';
import { getPremiumEntries, getPremiumWidgets } from './premium.mjs';

/**
 * The widgets on Home from top to bottom: title, section, template, and fields that differ from the defaults. The
 * entries of most sections are in `SECTIONS` below. Ads have an ad unit path and a size instead. `e2e/home.test.ts`
 * relies on the first seven widgets, which the app renders before users scroll. So add new ones further down.
 */
const WIDGETS = [
  ['Featured', 'Featured', 'mix_search', { content_type: 'mix_search' }],
  ['Recommended For You', 'widget_for_you', 'movies_widget'],
  ['Trending Today', 'Trending', 'movies_widget', { is_language_specific: true }],
  ['Streaming Services', 'Provider', 'streaming_service_round_widget'],
  // In this section, "See All" opens the calendar of new releases instead of a list.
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

const createWidget = ([title, section, template_name, extraFields]) => ({
  title,
  section,
  template_name,
  content_type: '',
  ad_code: '',
  ad_size: '',
  is_language_specific: false,
  ...extraFields,
});

const findTitlesByName = (...names) => names.map((name) => titles.find((title) => title.name === name));

const createEntries = (field, list) => list.map((record) => ({ [field]: record }));
const createSlide = (content_type, record) => ({ content_type, [content_type]: record });
const createSlidesByName = (...names) =>
  findTitlesByName(...names).map((title) =>
    createSlide(isSeries(title) ? 'show' : 'movie', toShortTitleRecord(title)),
  );
const newestTitles = sortTitles(titles.filter(isReleased), 'first_day');
const upcomingTitles = titles
  .filter(({ release_date }) => release_date > getToday())
  .sort((a, b) => a.release_date.localeCompare(b.release_date));

const usedTitles = new Set();
/**
 * Returns the entries of a section. Titles from the start of earlier sections come last, so that Home doesn't repeat
 * itself. Add new sections to the end of `SECTIONS`, because they affect the order of titles in all later ones.
 */
function createEntriesWithUnusedTitlesFirst(sectionTitles) {
  const unusedTitles = sectionTitles.filter((title) => !usedTitles.has(title));
  const repeatedTitles = sectionTitles.filter((title) => usedTitles.has(title));
  unusedTitles.slice(0, 10).forEach((title) => usedTitles.add(title));
  return [...unusedTitles, ...repeatedTitles].map(toTitleEntry);
}

const featuredSlides = [
  ...createSlidesByName('Raat Pali', 'Orbit for Two'),
  createSlide('banner', banners[0]),
  ...createSlidesByName('Pandiya Puyal', 'Howrah Bridge Blues'),
  createSlide('sport', tournaments[0]),
  ...createSlidesByName('Jugni Express'),
  createSlide('banner', banners[2]),
  ...createSlidesByName('Malenadu Files', 'Sanchari Thoni'),
  createSlide('banner', banners[1]),
];

/** Only the Stadium Pack keeps its background image. For the other plans, Home has its own backgrounds. */
const omitUnusedBackgroundImage = (plan) =>
  plan.plan_code === 'strimzo_sports' ? plan : { ...plan, subscription_plan_background_image: [] };

const createProviderEntries = (services) =>
  services.map((service) => ({ provider: toProviderRecord(service, countServiceTitlesByType(service)) }));

/** @type {Record<string, object[]>} entries by section name */
const SECTIONS = {
  Featured: featuredSlides,
  "Editor's Choice": createEntriesWithUnusedTitlesFirst(
    findTitlesByName(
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
  Trending: createEntriesWithUnusedTitlesFirst(sortTitles(newestTitles.slice(0, 200), 'rating')),
  'widget-6': createEntriesWithUnusedTitlesFirst(newestTitles),
  'widget-5': createEntriesWithUnusedTitlesFirst(upcomingTitles),
  // Onboarding asks users which of these titles they like.
  'Movies & Shows': titles.slice(10, 160).map(toTitleEntry),
  widget_free_movies: createEntriesWithUnusedTitlesFirst(
    titles.filter((title) => !isSeries(title) && isFree(title)),
  ),
  widget_free_shows: createEntriesWithUnusedTitlesFirst(
    titles.filter((title) => isSeries(title) && isFree(title)),
  ),
  widget_trailers: createEntriesWithUnusedTitlesFirst(newestTitles.slice(0, 60)),
  widget_short_films: createEntriesWithUnusedTitlesFirst(titles.filter(isOfType('short_film'))),
  'Top documentaries': createEntriesWithUnusedTitlesFirst(titles.filter(isOfType('documentary'))),
  // The app labels the cards in this section "Free Season".
  'widget-7': createEntriesWithUnusedTitlesFirst(titles.filter(hasFreeSeason)),
  'widget-south': createEntriesWithUnusedTitlesFirst(
    titles.filter(isInLanguage('Tamil', 'Telugu', 'Malayalam', 'Kannada')),
  ),
  'widget-comedy': createEntriesWithUnusedTitlesFirst(titles.filter(hasGenre('Comedy'))),
  get 'widget-sports'() {
    const matches = getLiveAndUpcomingMatches();
    return createEntries(
      'sport',
      tournaments.flatMap((tournament, index) => [matches[index], tournament]),
    );
  },
  subscription_plans: createEntries(
    'subscription_plan',
    plans.filter((plan) => !plan.free_plan).map(omitUnusedBackgroundImage),
  ),
  plan_partners: createProviderEntries(partners).slice(0, 8),
  News: createEntries('news', news),
  widget_quiz: createEntries('news', quizzes),
  widget_podcast: createEntries('news', podcasts),
  Interviews: createEntries('news', interviews),
  Listicles: createEntries('listicle', listicles),
  Reviews: createEntries('review', reviews),
};
const SERVICE_ENTRIES = createProviderEntries(availableServices);

const canUpgrade = ({ plans: [plan] }) =>
  plan?.status === 'live' && plan.providers?.length < largestPlan.providers.length;

function getEntries(request) {
  const { query, headers, state } = request;
  if (query.module_name === 'Subscription') return getPremiumEntries(request);
  if (query.module_name === 'Providers') return SERVICE_ENTRIES;
  const entries = SECTIONS[query.section] ?? [];
  const hasUpgradeOffer = query.section === 'plan_partners' && canUpgrade(state.getUser(headers));
  return hasUpgradeOffer ? [...entries, { upgrade_plan: true }] : entries;
}

/** Uses posters without text, because full lists darken the bottom of each poster, where the name would be. */
const withTextlessPostersInEntry = ({ movie, show, sport, ...entry }) => ({
  ...entry,
  ...(movie && { movie: withTextlessPosters(movie) }),
  ...(show && { show: withTextlessPosters(show) }),
  ...(sport && { sport: withTextlessPosters(sport) }),
});

function getRanking(request) {
  const { query } = request;
  const languages = parseLowerCaseList(query.language);
  const getLanguage = (entry) => (entry.movie ?? entry.show)?.primary_language.name.toLowerCase();
  const matchingEntries = getEntries(request).filter(
    (entry) => !getLanguage(entry) || !languages.length || languages.includes(getLanguage(entry)),
  );
  const isFullList = query.limit > 10;
  return paginateRanking(
    isFullList ? matchingEntries.map(withTextlessPostersInEntry) : matchingEntries,
    query,
  );
}

// The app reloads Home when this date changes.
const getLastSync = () => `${new Date().toISOString().slice(0, 10)}T05:00:00+05:30`;

export const homeRoutes = {
  'GET content/v3/mobile/home/sync': () => ({ sync: { sync_triggered_at: getLastSync() } }),
  'GET content/v2.1/mobile/widget/list': ({ query }) =>
    query.menu === 'Subscription'
      ? getPremiumWidgets()
      : { result: [{ active: query.menu === 'Home' ? WIDGETS.map(createWidget) : [] }] },
  'GET content/v2.1/mobile/ranking': getRanking,
  'GET content/v3.1/mobile/ranking': getRanking,
  'GET content/v2.1/mobile/ranking/becauseyouwatched': ({ query, headers, state }) => {
    const watchedIds = [...state.getUser(headers).progress.keys()];
    const unwatchedTitles = titles.filter((title) => !watchedIds.includes(title.strimzo_id));
    return paginateRanking(unwatchedTitles.slice(20, 60).map(toTitleEntry), query);
  },
};
