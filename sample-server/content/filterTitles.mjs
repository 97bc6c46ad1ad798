import { getFirstReleaseDate, isReleased, isSeries } from '../catalogue/titles.mjs';
import { parseLowerCaseList } from './parseLowerCaseList.mjs';

const matchesFilter = (allowed, ...names) =>
  allowed.length === 0 || names.some((name) => allowed.includes(name?.toLowerCase()));

// The app also sends quick filters in `content_type`, although they aren't types of titles.
const QUICK_FILTERS = ['all', 'free', 'provider'];

const hasType = (types, title) =>
  matchesFilter(
    types.filter((type) => !QUICK_FILTERS.includes(type)),
    title.content_type,
    isSeries(title) ? 'show' : 'movie',
  );

/** Applies the filters of lists, recommendations and the calendar. Filters contain names or IDs. */
export function filterTitles(titles, filter) {
  const languages = parseLowerCaseList(filter.language ?? filter.lang);
  // With the quick filter "provider", `providers` contains the user's own services, which replace the selected ones.
  const usesUserServices = filter.content_type === 'provider';
  const providers = parseLowerCaseList(
    filter.provider ?? (usesUserServices ? filter.providers : (filter.providersRefine ?? filter.providers)),
  );
  const genres = parseLowerCaseList(filter.genre ?? filter.genresRefine ?? filter.genres);
  const types = parseLowerCaseList(filter.content_type);
  const paymentTypes = parseLowerCaseList(filter.subscription_type ?? filter.price);
  const certifications = parseLowerCaseList(filter.certification);
  const isInRange = (min, value, max) =>
    (!min || (value ?? 0) >= Number(min)) && (!max || (value ?? 0) <= Number(max));

  return titles.filter(
    (title) =>
      matchesFilter(languages, title.primary_language.name) &&
      hasType(types, title) &&
      (genres.length === 0 || title.genres.some((genre) => matchesFilter(genres, genre.name, genre._id))) &&
      (providers.length === 0 ||
        title.where_to_watch.some(({ provider }) => matchesFilter(providers, provider.name, provider._id))) &&
      (paymentTypes.length === 0 ||
        title.where_to_watch.some((watchOption) =>
          matchesFilter(paymentTypes, getPaymentType(watchOption), watchOption.subscription_type),
        )) &&
      matchesFilter(parseLowerCaseList(filter.quality), ...title.qualities) &&
      // Filters contain "U/A" without an age, but titles have "U/A 13+".
      matchesFilter(certifications, title.certifications[0].certification.split(' ')[0]) &&
      isInRange(
        filter.strimzo_rating_from,
        title.strimzo_rating,
        // The app sends 10 if the user hasn't set an upper limit.
        filter.strimzo_rating_to < 10 && filter.strimzo_rating_to,
      ) &&
      isInRange(filter.runtime_from, title.run_time, filter.runtime_to) &&
      isInRange(
        filter.from_date && Date.parse(filter.from_date),
        Date.parse(title.release_date),
        filter.to_date && Date.parse(filter.to_date),
      ) &&
      (!filter.release_status || isReleased(title) === (filter.release_status !== 'upcoming')),
  );
}

const getPaymentType = (watchOption) => (watchOption.subscription_type === 'free' ? 'free' : 'paid');

const SORT_KEYS = {
  rating: (title) => title.strimzo_rating ?? 0,
  first_day: getFirstReleaseDate,
  release_date: (title) => title.release_date,
  release_year_rating: (title) => title.release_year * 100 + (title.strimzo_rating ?? 0),
  match_score: (title) => title.match_score,
};

/** Puts the highest or newest values first. If `sort` isn't in `SORT_KEYS`, the titles keep their order. */
export function sortTitles(titles, sort) {
  const getSortKey = SORT_KEYS[sort];
  if (!getSortKey) return titles;
  return [...titles].sort((a, b) => (getSortKey(a) < getSortKey(b) ? 1 : -1));
}
