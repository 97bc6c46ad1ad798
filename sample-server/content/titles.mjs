import { newsAbout, reviews } from '../catalogue/editorial.mjs';
import { people, personRecord } from '../catalogue/people.mjs';
import { chanceFor } from '../catalogue/random.mjs';
import { isSeries, movies, shows, titles, titleWithKey } from '../catalogue/titles.mjs';
import { filterTitles, sortTitles } from './filterTitles.mjs';
import { page } from './paging.mjs';

/** The title as its own page shows it: with photos, reviews and news. */
function fullTitle(title) {
  const name = title.seo_url.split('/')[0];
  return {
    ...title,
    photos: Array.from({ length: 7 }, (_, index) => ({
      _id: `${title._id}-${index}`,
      id: `${title._id}-${index}`,
      uniqueId: `${title._id}-${index}`,
      url: `/images/stills/${index + 1}-${name}.webp`,
      name: `${title.name} ${index + 1}`,
      Title: title.name,
      caption: `A scene from ${title.name}`,
      Credit: 'Strimzo',
    })),
    reviews: reviewsOf(title),
    news: newsAbout(title.name),
  };
}

const reviewsOf = (title) =>
  reviews
    .filter(
      (review) =>
        chanceFor(title.name + review.headline).happens(0.08) || (review.movies ?? review.shows)[0] === title,
    )
    .slice(0, 5)
    .map((review) => ({ ...review, movies: undefined, shows: undefined, critic_review: review }));

/** Links open series under the address of films too, so the answer says which of the two it found. */
const titlePage = ({ query, params }) => {
  const title = titleWithKey(query.seoUrl ?? params.id);
  if (!title) return { movies: [], shows: [] };
  return { [isSeries(title) ? 'shows' : 'movies']: [fullTitle(title)] };
};

function similarTo(title) {
  if (!title) return [];
  const shared = (other) => other.genres.filter((genre) => title.genres.includes(genre)).length;
  const near = (other) =>
    shared(other) * 2 + (other.primary_language.name === title.primary_language.name ? 1 : 0);
  return titles
    .filter((other) => other !== title && isSeries(other) === isSeries(title))
    .slice(0, 300)
    .sort((a, b) => near(b) - near(a));
}

function personPage({ query }) {
  const key = String(query.seoUrl ?? '')
    .split('/')
    .at(-1);
  const person = people.find((one) => [one.strimzoId, one.id, one.key].includes(key));
  if (!person) return { results: [] };
  const worksOn = (title) =>
    [...title.casts, ...title.crews].some(({ cast, crew }) => (cast ?? crew)._id === person.id);
  const work = titles.filter(worksOn);
  const rows = (list) => list.map((title) => ({ [isSeries(title) ? 'show' : 'movie']: title }));
  return {
    results: [
      {
        ...personRecord(person),
        photos: Array.from({ length: person.age % 2 ? 7 : 4 }, (_, index) => ({
          _id: `${person.id}-${index}`,
          uniqueId: `${person.id}-${index}`,
          url: `/images/people/${person.key}.webp?photo=${index + 1}`,
          name: person.name,
        })),
        movies: rows(work.filter((title) => !isSeries(title))),
        shows: rows(work.filter(isSeries)),
        popular_for: rows(sortTitles(work, 'rating').slice(0, 4)),
        news: newsAbout(person.name),
      },
    ],
  };
}

const list =
  (name, all) =>
  ({ query }) =>
    page(name, sortTitles(filterTitles(all, query), query.sort), query);

/** What the recommendation engine knows about a person; "postonboarding" promises the preferences it used. */
function algorithmFor({ preferences }) {
  if (!preferences?.language_pref) return { type: 'onboarding' };
  const ids = (text) => (text ? text.split(',') : []);
  const used = ids(preferences.language_pref);
  return {
    type: 'postonboarding',
    userpref: {
      language: languageNames(used),
      genreIds: ids(preferences.genre_pref),
      providerIds: ids(preferences.provider_pref),
    },
  };
}

const languageNames = (ids) =>
  [
    ...new Set(
      titles
        .map((title) => title.primary_language)
        .filter(({ _id }) => ids.includes(_id))
        .map(({ name }) => name),
    ),
  ].join(',');

function forYou({ body = {}, headers, state }) {
  const person = state.person(headers);
  const seen = new Set([...person.hidden, ...person.dislikes]);
  const open = titles.filter((title) => !seen.has(title._id) && !seen.has(title.id));
  const found = sortTitles(filterTitles(open, body), body.sort);
  // A pull on the list brings other titles to the top.
  const shift = ((Number(body.refreshCount) || 0) * 7) % (found.length || 1);
  const fresh = [...found.slice(shift), ...found.slice(0, shift)];
  return { ...page('result', fresh, body), ...algorithmFor(person) };
}

export const titleRoutes = {
  'GET content/v3.1/mobile/movie/seo/url': titlePage,
  'GET content/v3.1/mobile/show/seo/url': titlePage,
  'GET content/v3.2/mobile/movie/seo/url': titlePage,
  'GET content/v3.2/mobile/show/seo/url': titlePage,
  'GET content/v3.1/mobile/movie/:id': titlePage,
  'GET content/v3.1/mobile/show/:id': titlePage,
  'GET content/v3.1/mobile/movie': list('movies', movies),
  'GET content/v3.1/mobile/show': list('shows', shows),
  'GET content/v3.1/mobile/new-release': list('result', sortTitles(titles, 'release_date')),
  'GET content/v3.1/mobile/cast/seo/url/people': personPage,

  'GET content/v2.1/mobile/mediaprogress/similar': ({ query }) =>
    page('result', similarTo(titleWithKey(query.strimzo_id)), query),
  'POST content/v3/mobile/recommend/v1/similar/movies': ({ body }) =>
    page('result', similarTo(titleWithKey(body?.seokey)), body),

  'POST content/v2.1/mobile/re/filter/foryou': forYou,
  'POST content/v3/mobile/recommend/api/v3.1/mobile/re/v2.9/home/foryou': forYou,
  'POST content/v3/mobile/recommend/v1/discover/timetokill': ({ body }) =>
    page(
      'result',
      titles.filter((title) => title.run_time <= 30 || title.content_type === 'short_film'),
      body,
    ),
};
