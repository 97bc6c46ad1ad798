import { firstDay, isOut, isSeries } from '../catalogue/titles.mjs';
import { listed } from '../catalogue/vocabulary.mjs';

const isAmong = (wanted, ...names) =>
  wanted.length === 0 || names.some((name) => wanted.includes(name?.toLowerCase()));

// "free" and "provider" are quick filters that the app sends in `content_type`.
const NO_KINDS = ['all', 'free', 'provider'];

const isOfKind = (wanted, title) =>
  isAmong(
    wanted.filter((kind) => !NO_KINDS.includes(kind)),
    title.content_type,
    isSeries(title) ? 'show' : 'movie',
  );

/** Applies the filters of lists, recommendations and the calendar. Their entries are names or IDs. */
export function filterTitles(titles, filter) {
  const languages = listed(filter.language ?? filter.lang);
  const isAboutOwnServices = filter.content_type === 'provider';
  const providers = listed(
    filter.provider ?? (isAboutOwnServices ? filter.providers : (filter.providersRefine ?? filter.providers)),
  );
  const genres = listed(filter.genre ?? filter.genresRefine ?? filter.genres);
  const kinds = listed(filter.content_type);
  const payments = listed(filter.subscription_type ?? filter.price);
  const certifications = listed(filter.certification);
  const range = (low, value, high) =>
    (!low || (value ?? 0) >= Number(low)) && (!high || (value ?? 0) <= Number(high));

  return titles.filter(
    (title) =>
      isAmong(languages, title.primary_language.name) &&
      isOfKind(kinds, title) &&
      (genres.length === 0 || title.genres.some((genre) => isAmong(genres, genre.name, genre._id))) &&
      (providers.length === 0 ||
        title.where_to_watch.some(({ provider }) => isAmong(providers, provider.name, provider._id))) &&
      (payments.length === 0 ||
        title.where_to_watch.some((offer) => isAmong(payments, paymentOf(offer), offer.subscription_type))) &&
      isAmong(listed(filter.quality), ...title.qualities) &&
      isAmong(certifications, title.certifications[0].certification.split(' ')[0]) &&
      range(
        filter.strimzo_rating_from,
        title.strimzo_rating,
        filter.strimzo_rating_to < 10 && filter.strimzo_rating_to,
      ) &&
      range(filter.runtime_from, title.run_time, filter.runtime_to) &&
      range(
        filter.from_date && Date.parse(filter.from_date),
        Date.parse(title.release_date),
        filter.to_date && Date.parse(filter.to_date),
      ) &&
      (!filter.release_status || isOut(title) === (filter.release_status !== 'upcoming')),
  );
}

const paymentOf = (offer) => (offer.subscription_type === 'free' ? 'free' : 'paid');

const ORDERS = {
  rating: (title) => title.strimzo_rating ?? 0,
  first_day: firstDay,
  release_date: (title) => title.release_date,
  release_year_rating: (title) => title.release_year * 100 + (title.strimzo_rating ?? 0),
  match_score: (title) => title.match_score,
};

/** "relevance" and unknown values keep the catalogue's order. */
export function sortTitles(titles, sort) {
  const valueOf = ORDERS[sort];
  if (!valueOf) return titles;
  return [...titles].sort((a, b) => (valueOf(a) < valueOf(b) ? 1 : -1));
}
