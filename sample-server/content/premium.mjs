import { banners } from '../catalogue/banners.mjs';
import { findPlan } from '../catalogue/plans.mjs';
import { slugify } from '../catalogue/slugs.mjs';
import { partners, toProviderRecord } from '../catalogue/services.mjs';
import { getLiveAndUpcomingMatches, tournaments } from '../catalogue/sports.mjs';
import {
  getFirstReleaseDate,
  hasGenre,
  isInPlans,
  isOfType,
  isSeries,
  isInLanguage,
  toShortTitleRecord,
  toTitleEntry,
  titles,
} from '../catalogue/titles.mjs';
import { getCurrentPlans } from './plans.mjs';

const partnerIds = new Set(partners.map(({ id }) => id));

/** Newest first. */
const titlesInPlans = titles
  .filter(isInPlans)
  .sort((a, b) => getFirstReleaseDate(b).localeCompare(getFirstReleaseDate(a)));

const isFilm = isOfType('movie');
// For titles in our plans, the first watch option is the one that the plans include.
const isOnService = (serviceName) => (title) => title.where_to_watch[0].provider.name === serviceName;
const and = (first, second) => (title) => first(title) && second(title);

/**
 * The widgets on the Premium tab from top to bottom: title, section, template, and a filter for the titles. The entries
 * of sections without a filter are in `SECTIONS` below.
 */
const WIDGETS = [
  ['Highlights', 'premium_highlights', 'subscription_banner'],
  ['All In One Plan', 'premium_services', 'providers'],
  ['Fresh This Month', 'premium_new', 'recommended_movies', isFilm],
  ['Series Worth The Night', 'premium_series', 'recommended_shows', isSeries],
  ['Live Sports With A Plan', 'premium_live', 'sports_widget'],
  ['Edge Of The Sofa', 'premium_thrillers', 'preferred_genre_movies_1', and(isFilm, hasGenre('Thriller'))],
  ['Straight From Chennai', 'premium_tamil', 'preferred_language_movies_1', isInLanguage('Tamil')],
  ['More From ZEE5', 'premium_zee5', 'movies_widget', isOnService('ZEE5')],
  ['True Stories', 'premium_documentaries', 'movies_widget', isOfType('documentary')],
  ['Laugh Together', 'premium_comedy', 'preferred_genre_shows_1', and(isSeries, hasGenre('Comedy'))],
  ['Over A Cup Of Tea', 'premium_short_films', 'movies_widget', isOfType('short_film')],
  ['Love & Other Weather', 'premium_romance', 'collaborative_filtering', hasGenre('Romance')],
].map(([title, section, template_name, isInSection]) => ({ title, section, template_name, isInSection }));

const widgetRecords = WIDGETS.map(({ title, section, template_name }, index) => ({
  _id: section,
  title,
  section,
  template_name,
  order: index + 1,
  pin_it: false,
}));

/** Creates a slide with its own image, which has the title's name on it. */
export function createTitleSlide(title) {
  const content_type = isSeries(title) ? 'show' : 'movie';
  const sub_posters = [{ image_url: `/images/slides/${slugify(title.name)}.webp` }];
  return { content_type, [content_type]: { ...toShortTitleRecord(title), sub_posters } };
}
const createSlideByName = (name) => createTitleSlide(titles.find((title) => title.name === name));
const createBannerSlide = (banner, imageName) => ({
  content_type: 'banner',
  banner: { ...banner, images: [`/images/slides/${imageName}.webp`] },
});
const createPlanSlide = (code) => ({
  content_type: 'subscription_plan',
  subscription_plan: {
    ...findPlan(code),
    subscription_plan_background_image: [{ image_url: `/images/slides/${code}.webp` }],
  },
});

/** @type {Record<string, object[]>} entries by section name */
const SECTIONS = {
  premium_highlights: [
    createBannerSlide(banners[0], 'all-services'),
    createSlideByName('The Monsoon Ledger'),
    createSlideByName('Mazhayude Kanakku'),
    createPlanSlide('strimzo_sports'),
    createSlideByName('Rayalaseema Rocket'),
    { content_type: 'sport', sport: tournaments[0] },
    createSlideByName('Glass Monsoon'),
    createBannerSlide(banners[2], 'quiz-night'),
  ],
  premium_services: [
    ...partners.map((service) => ({ provider: toProviderRecord(service) })),
    { upgrade_plan: true },
  ],
  get premium_live() {
    return getLiveAndUpcomingMatches().flatMap((match, index) =>
      [match, tournaments[index]].filter((sport) => sport && isInPlans(sport)).map((sport) => ({ sport })),
    );
  },
};

// In each section, titles from the start of earlier sections come last, so that the tab doesn't repeat itself.
const usedTitles = new Set();
for (const { section, isInSection } of WIDGETS) {
  if (!isInSection) continue;
  const titlesInSection = titlesInPlans.filter(isInSection);
  const unusedTitles = titlesInSection.filter((title) => !usedTitles.has(title));
  unusedTitles.slice(0, 15).forEach((title) => usedTitles.add(title));
  SECTIONS[section] = [
    ...unusedTitles,
    ...titlesInSection.filter((title) => !unusedTitles.includes(title)),
  ].map(toTitleEntry);
}

/** Marks which of an entry's partner services the user's plans include. */
export function markUserServices(entry, user) {
  const [[field, record]] = Object.entries(entry);
  if (!record.where_to_watch) return entry;
  const userServiceIds = getCurrentPlans(user).flatMap(({ providers = [] }) =>
    providers.map(({ _id }) => _id),
  );
  const where_to_watch = record.where_to_watch.map((watchOption) =>
    partnerIds.has(watchOption.provider._id)
      ? { ...watchOption, from_user_subscription: userServiceIds.includes(watchOption.provider._id) }
      : watchOption,
  );
  return { [field]: { ...record, where_to_watch } };
}

export const getPremiumWidgets = () => ({ result: [{ active: widgetRecords }] });

export function getPremiumEntries({ query, headers, state }) {
  const user = state.getUser(headers);
  // Entries with a `content_type` are slides, on which the app doesn't mark the user's services.
  return (SECTIONS[query.section] ?? []).map((entry) =>
    entry.content_type ? entry : markUserServices(entry, user),
  );
}
