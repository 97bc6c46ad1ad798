import { getNewsAbout, getTitleReviews } from '../catalogue/editorial.mjs';
import { isSeries, movies, shows, titles, findTitle } from '../catalogue/titles.mjs';
import { filterTitles, sortTitles } from './filterTitles.mjs';
import { paginateTitles } from './paging.mjs';

/** Adds what only the title's own page shows: photos, reviews and news. */
function toFullTitle(title) {
  const slug = title.seo_url.split('/')[0];
  return {
    ...title,
    photos: Array.from({ length: 7 }, (_, index) => ({
      _id: `${title._id}-${index}`,
      id: `${title._id}-${index}`,
      uniqueId: `${title._id}-${index}`,
      url: `/images/stills/${index + 1}-${slug}.webp`,
      name: `${title.name} ${index + 1}`,
      Title: `${title.name}, scene ${index + 1}`,
      caption: `A scene from ${title.name}`,
      Credit: 'Strimzo',
    })),
    reviews: createReviewEntries(title),
    news: getNewsAbout(title),
  };
}

const STRIMZO_SOURCE = { name: 'Strimzo' };

/**
 * Each released title has one review of each kind. The comments say what opens when the user taps it. `reviewFields`
 * override fields of the `critic_review`, and `entryFields` those of the entry around it.
 */
const REVIEW_KINDS = [
  // The review's page in the app.
  { entryFields: { content_type: 'critics' } },
  // A page on our website.
  {
    entryFields: { content_type: 'critics' },
    reviewFields: { is_open_in_webview: true, source: STRIMZO_SOURCE },
  },
  // The publisher's website, at the review's canonical URL.
  { entryFields: { content_type: 'reviews' }, reviewFields: { is_open_in_webview: true } },
  // The publisher's website, because the review has no page in the app.
  { entryFields: { content_type: 'critics', seo_url: '' }, reviewFields: { seo_url: '' } },
  // The publisher's website, because the review isn't syndicated.
  { entryFields: { content_type: 'aggregated' } },
];

const createReviewEntries = (title) =>
  getTitleReviews(title).map(({ movies: _movies, shows: _shows, ...review }, index) => {
    const { entryFields, reviewFields } = REVIEW_KINDS[index];
    const canonical_url = reviewFields?.is_open_in_webview ? `/site/${review.permalink}` : '';
    const critic_review = { ...review, is_open_in_webview: false, canonical_url, ...reviewFields };
    return { ...review, ...entryFields, critic_review };
  });

/** Returns a film in `movies` and a series in `shows`, even if the link has the wrong type. */
function getTitleDetails({ query, params, state }) {
  const title = findTitle(query.seoUrl ?? params.id);
  if (!title || !state.hasTitle(title)) return { movies: [], shows: [] };
  return { [isSeries(title) ? 'shows' : 'movies']: [toFullTitle(title)] };
}

const listTitles = (field, allTitles, { query, state }) =>
  paginateTitles(field, sortTitles(filterTitles(allTitles.filter(state.hasTitle), query), query.sort), query);

export const titleRoutes = {
  'GET content/v3.1/mobile/movie/seo/url': getTitleDetails,
  'GET content/v3.1/mobile/show/seo/url': getTitleDetails,
  'GET content/v3.2/mobile/movie/seo/url': getTitleDetails,
  'GET content/v3.2/mobile/show/seo/url': getTitleDetails,
  'GET content/v3.1/mobile/movie/:id': getTitleDetails,
  'GET content/v3.1/mobile/show/:id': getTitleDetails,
  'GET content/v3.1/mobile/movie': (request) => listTitles('movies', movies, request),
  'GET content/v3.1/mobile/show': (request) => listTitles('shows', shows, request),
  // Returns the oldest releases first, and all on one page, because the calendar loads its weeks with a single request.
  'GET content/v3.1/mobile/new-release': ({ query, state }) =>
    listTitles('result', sortTitles(titles, 'release_date').reverse(), {
      state,
      query: { limit: 500, ...query },
    }),
};
