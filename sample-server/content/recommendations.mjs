import { isSeries, titles, findTitle, withTextlessPosters } from '../catalogue/titles.mjs';
import { languages } from '../catalogue/languagesAndGenres.mjs';
import { parseLowerCaseList } from './parseLowerCaseList.mjs';
import { filterTitles, sortTitles } from './filterTitles.mjs';
import { paginateTitles } from './paging.mjs';
import { getCurrentPlans } from './plans.mjs';

function findSimilarTitles(key, state) {
  const title = findTitle(key);
  if (!title) return [];
  const countSharedGenres = (other) => other.genres.filter((genre) => title.genres.includes(genre)).length;
  const getSimilarity = (other) =>
    countSharedGenres(other) * 2 + (other.primary_language.name === title.primary_language.name ? 1 : 0);
  return titles
    .filter((other) => state.hasTitle(other) && other !== title && isSeries(other) === isSeries(title))
    .slice(0, 300)
    .sort((a, b) => getSimilarity(b) - getSimilarity(a));
}

/** Returns what the recommendations are based on: the user's preferences, if they have chosen a language. */
function getRecommendationBasis({ preferences }) {
  if (!preferences?.language_pref) return { type: 'onboarding' };
  const languageIds = parseLowerCaseList(preferences.language_pref);
  return {
    type: 'postonboarding',
    userpref: {
      language: languages
        .filter(({ _id }) => languageIds.includes(_id))
        .map(({ language }) => language)
        .join(','),
      genreIds: parseLowerCaseList(preferences.genre_pref),
      providerIds: parseLowerCaseList(preferences.provider_pref),
    },
  };
}

function sortByPreferences(matchingTitles, { genres, providers, casts, crews }) {
  const [genreIds, providerIds, peopleIds] = [genres, providers, `${casts},${crews}`].map(parseLowerCaseList);
  const includesId = (ids, { _id } = {}) => ids.includes(_id);
  const getScore = (title) =>
    title.genres.filter((genre) => includesId(genreIds, genre)).length +
    title.where_to_watch.some(({ provider }) => includesId(providerIds, provider)) +
    title.casts.some(({ cast }) => includesId(peopleIds, cast)) +
    title.crews.some(({ crew }) => includesId(peopleIds, crew));
  return matchingTitles
    .map((title) => ({ title, score: getScore(title) }))
    .sort((a, b) => b.score - a.score)
    .map(({ title }) => title);
}

/** Creates a filter for titles on services that the user's plans include. Without a plan, it keeps all titles. */
function createPlanFilter(user) {
  const serviceIds = new Set(
    getCurrentPlans(user).flatMap(({ providers }) => providers.map(({ _id }) => _id)),
  );
  return (title) =>
    !serviceIds.size || title.where_to_watch.some(({ provider }) => serviceIds.has(provider._id));
}

function getForYouTitles({ body = {}, headers, state }) {
  const user = state.getUser(headers);
  const rejectedIds = new Set([
    ...user.hidden,
    ...user.dislikes,
    ...parseLowerCaseList(body.movie_unliked_ids),
    ...parseLowerCaseList(body.show_unliked_ids),
  ]);
  const isInUserPlans = body.is_subscribed ? createPlanFilter(user) : () => true;
  const availableTitles = titles.filter(
    (title) =>
      state.hasTitle(title) &&
      !rejectedIds.has(title._id) &&
      !rejectedIds.has(title.id) &&
      isInUserPlans(title),
  );
  const usesUserServices = body.content_type === 'provider';
  // `genres` and `providers` only affect the order, with one exception: when users filter by their own services,
  // `providers` contains those, and the list is limited to them.
  const filter = { ...body, genres: '', providers: usesUserServices ? body.providers : '' };
  const matchingTitles = sortTitles(
    sortByPreferences(filterTitles(availableTitles, filter), body),
    body.sort,
  );
  // After each pull-to-refresh, the list starts with different titles.
  const offset = ((Number(body.refreshCount) || 0) * 7) % (matchingTitles.length || 1);
  const rotatedTitles = [...matchingTitles.slice(offset), ...matchingTitles.slice(0, offset)];
  return { ...paginateTitles('result', rotatedTitles, body), ...getRecommendationBasis(user) };
}

export const recommendationRoutes = {
  'GET content/v2.1/mobile/mediaprogress/similar': ({ query, state }) => {
    const similarTitles = findSimilarTitles(query.strimzo_id, state);
    // Without `limit`, the request is from the page with all similar titles, which covers the bottom of each poster.
    return query.limit
      ? paginateTitles('result', similarTitles, query)
      : paginateTitles('result', similarTitles.map(withTextlessPosters), { limit: 40 });
  },
  'POST content/v3/mobile/recommend/v1/similar/movies': ({ body, state }) =>
    paginateTitles('result', findSimilarTitles(body?.seokey, state), body),

  'POST content/v2.1/mobile/re/filter/foryou': getForYouTitles,
  'POST content/v3/mobile/recommend/api/v3.1/mobile/re/v2.9/home/foryou': getForYouTitles,
  // Finds titles that fit into the given time, with less than 15 minutes to spare.
  'POST content/v3/mobile/recommend/v1/discover/timetokill': ({ body, state }) =>
    paginateTitles(
      'result',
      titles.filter(
        (title) => state.hasTitle(title) && title.run_time <= body.time && title.run_time > body.time - 15,
      ),
      body,
    ),
};
