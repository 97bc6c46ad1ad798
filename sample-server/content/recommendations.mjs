import { isSeries, titles, titleWithKey, wordless } from '../catalogue/titles.mjs';
import { languages, listed } from '../catalogue/vocabulary.mjs';
import { filterTitles, sortTitles } from './filterTitles.mjs';
import { pageOfTitles } from './paging.mjs';
import { goodPlans } from './plans.mjs';

function similarTo(key, state) {
  const title = titleWithKey(key);
  if (!title) return [];
  const shared = (other) => other.genres.filter((genre) => title.genres.includes(genre)).length;
  const near = (other) =>
    shared(other) * 2 + (other.primary_language.name === title.primary_language.name ? 1 : 0);
  return titles
    .filter((other) => state.has(other) && other !== title && isSeries(other) === isSeries(title))
    .slice(0, 300)
    .sort((a, b) => near(b) - near(a));
}

/** Returns what the recommendations are based on. With "postonboarding", that includes the preferences used. */
function algorithmFor({ preferences }) {
  if (!preferences?.language_pref) return { type: 'onboarding' };
  const used = listed(preferences.language_pref);
  return {
    type: 'postonboarding',
    userpref: {
      language: languages
        .filter(({ _id }) => used.includes(_id))
        .map(({ language }) => language)
        .join(','),
      genreIds: listed(preferences.genre_pref),
      providerIds: listed(preferences.provider_pref),
    },
  };
}

/** Puts titles that match the user's preferences first. Unlike filters, this leaves none out. */
function byTaste(found, { genres, providers, casts, crews }) {
  const [genreIds, providerIds, peopleIds] = [genres, providers, `${casts},${crews}`].map(listed);
  const has = (ids, { _id } = {}) => ids.includes(_id);
  const fit = (title) =>
    title.genres.filter((genre) => has(genreIds, genre)).length +
    title.where_to_watch.some(({ provider }) => has(providerIds, provider)) +
    title.casts.some(({ cast }) => has(peopleIds, cast)) +
    title.crews.some(({ crew }) => has(peopleIds, crew));
  return found
    .map((title) => ({ title, fit: fit(title) }))
    .sort((a, b) => b.fit - a.fit)
    .map(({ title }) => title);
}

/** For users without a plan, "My Subscription" leaves nothing out. */
function isInPlanOf(person) {
  const services = new Set(goodPlans(person).flatMap(({ providers }) => providers.map(({ _id }) => _id)));
  return (title) => !services.size || title.where_to_watch.some(({ provider }) => services.has(provider._id));
}

function forYou({ body = {}, headers, state }) {
  const person = state.person(headers);
  const unwanted = new Set([
    ...person.hidden,
    ...person.dislikes,
    ...listed(body.movie_unliked_ids),
    ...listed(body.show_unliked_ids),
  ]);
  const isOffered = body.is_subscribed ? isInPlanOf(person) : () => true;
  const open = titles.filter(
    (title) => state.has(title) && !unwanted.has(title._id) && !unwanted.has(title.id) && isOffered(title),
  );
  const isAboutOwnServices = body.content_type === 'provider';
  const filter = { ...body, genres: '', providers: isAboutOwnServices ? body.providers : '' };
  const found = sortTitles(byTaste(filterTitles(open, filter), body), body.sort);
  // Pull-to-refresh brings other titles to the top.
  const shift = ((Number(body.refreshCount) || 0) * 7) % (found.length || 1);
  const fresh = [...found.slice(shift), ...found.slice(0, shift)];
  return { ...pageOfTitles('result', fresh, body), ...algorithmFor(person) };
}

export const recommendationRoutes = {
  'GET content/v2.1/mobile/mediaprogress/similar': ({ query, state }) => {
    const similar = similarTo(query.strimzo_id, state);
    // The full list darkens the bottom of its posters, where the text would be.
    return query.limit
      ? pageOfTitles('result', similar, query)
      : pageOfTitles('result', similar.map(wordless), { limit: 40 });
  },
  'POST content/v3/mobile/recommend/v1/similar/movies': ({ body, state }) =>
    pageOfTitles('result', similarTo(body?.seokey, state), body),

  'POST content/v2.1/mobile/re/filter/foryou': forYou,
  'POST content/v3/mobile/recommend/api/v3.1/mobile/re/v2.9/home/foryou': forYou,
  'POST content/v3/mobile/recommend/v1/discover/timetokill': ({ body, state }) =>
    pageOfTitles(
      'result',
      titles.filter(
        (title) => state.has(title) && title.run_time <= body.time && title.run_time > body.time - 15,
      ),
      body,
    ),
};
