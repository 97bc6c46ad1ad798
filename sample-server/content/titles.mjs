import { newsAbout, reviewsAbout } from '../catalogue/editorial.mjs';
import { isSeries, movies, shows, titles, titleWithKey } from '../catalogue/titles.mjs';
import { filterTitles, sortTitles } from './filterTitles.mjs';
import { pageOfTitles } from './paging.mjs';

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
      Title: `${title.name}, scene ${index + 1}`,
      caption: `A scene from ${title.name}`,
      Credit: 'Strimzo',
    })),
    reviews: reviewsOf(title),
    news: newsAbout(title),
  };
}

const OWN_SOURCE = { name: 'Strimzo' };

/** Each title has one review of each kind. `listed` is for the list entry, `original` for the publisher's review. */
const REVIEW_KINDS = [
  { listed: { content_type: 'critics' } },
  { listed: { content_type: 'critics' }, original: { is_open_in_webview: true, source: OWN_SOURCE } },
  { listed: { content_type: 'reviews' }, original: { is_open_in_webview: true } },
  { listed: { content_type: 'critics', seo_url: '' }, original: { seo_url: '' } },
  { listed: { content_type: 'aggregated' } },
];

const reviewsOf = (title) =>
  reviewsAbout(title).map(({ movies: _movies, shows: _shows, ...review }, index) => {
    const { listed, original } = REVIEW_KINDS[index];
    const canonical_url = original?.is_open_in_webview ? `/site/${review.permalink}` : '';
    const critic_review = { ...review, is_open_in_webview: false, canonical_url, ...original };
    return { ...review, ...listed, critic_review };
  });

/** Links may open a series at a movie's address, so the response says which of the two it found. */
function titlePage({ query, params, state }) {
  const title = titleWithKey(query.seoUrl ?? params.id);
  if (!title || !state.has(title)) return { movies: [], shows: [] };
  return { [isSeries(title) ? 'shows' : 'movies']: [fullTitle(title)] };
}

const list =
  (name, all) =>
  ({ query, state }) =>
    pageOfTitles(name, sortTitles(filterTitles(all.filter(state.has), query), query.sort), query);

export const titleRoutes = {
  'GET content/v3.1/mobile/movie/seo/url': titlePage,
  'GET content/v3.1/mobile/show/seo/url': titlePage,
  'GET content/v3.2/mobile/movie/seo/url': titlePage,
  'GET content/v3.2/mobile/show/seo/url': titlePage,
  'GET content/v3.1/mobile/movie/:id': titlePage,
  'GET content/v3.1/mobile/show/:id': titlePage,
  'GET content/v3.1/mobile/movie': list('movies', movies),
  'GET content/v3.1/mobile/show': list('shows', shows),
  // The calendar gets all its weeks at once.
  'GET content/v3.1/mobile/new-release': ({ query, state }) =>
    list('result', sortTitles(titles, 'release_date').reverse())({ state, query: { limit: 500, ...query } }),
};
