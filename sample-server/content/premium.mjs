import { banners } from '../catalogue/banners.mjs';
import { planWithCode } from '../catalogue/plans.mjs';
import { slug } from '../catalogue/random.mjs';
import { partners, providerRecord } from '../catalogue/services.mjs';
import { matchesAhead, tournaments } from '../catalogue/sports.mjs';
import {
  firstDay,
  isGenre,
  isInPlans,
  isOfKind,
  isSeries,
  speaks,
  titleCard,
  titleRow,
  titles,
} from '../catalogue/titles.mjs';
import { goodPlans } from './plans.mjs';

const partnerIds = new Set(partners.map(({ id }) => id));

/** Newest first. */
const included = titles.filter(isInPlans).sort((a, b) => firstDay(b).localeCompare(firstDay(a)));

const isFilm = isOfKind('movie');
const isOn = (service) => (title) => title.where_to_watch[0].provider.name === service;
const both = (first, second) => (title) => first(title) && second(title);

/**
 * The Premium tab from top to bottom: title, section, template, and a filter for its titles. Sections without a filter
 * have their rows in `SECTIONS` below.
 */
const WIDGETS = [
  ['Highlights', 'premium_highlights', 'subscription_banner'],
  ['All In One Plan', 'premium_services', 'providers'],
  ['Fresh This Month', 'premium_new', 'recommended_movies', isFilm],
  ['Series Worth The Night', 'premium_series', 'recommended_shows', isSeries],
  ['Live Sports With A Plan', 'premium_live', 'sports_widget'],
  ['Edge Of The Sofa', 'premium_thrillers', 'preferred_genre_movies_1', both(isFilm, isGenre('Thriller'))],
  ['Straight From Chennai', 'premium_tamil', 'preferred_language_movies_1', speaks('Tamil')],
  ['More From ZEE5', 'premium_zee5', 'movies_widget', isOn('ZEE5')],
  ['True Stories', 'premium_documentaries', 'movies_widget', isOfKind('documentary')],
  ['Laugh Together', 'premium_comedy', 'preferred_genre_shows_1', both(isSeries, isGenre('Comedy'))],
  ['Over A Cup Of Tea', 'premium_short_films', 'movies_widget', isOfKind('short_film')],
  ['Love & Other Weather', 'premium_romance', 'collaborative_filtering', isGenre('Romance')],
];

const widgets = WIDGETS.map(([title, section, template_name], index) => ({
  _id: section,
  title,
  section,
  template_name,
  order: index + 1,
  pin_it: false,
}));

/** Returns the row for a slide, whose picture includes the title's name. */
export function titleSlide(title) {
  const content_type = isSeries(title) ? 'show' : 'movie';
  const sub_posters = [{ image_url: `/images/slides/${slug(title.name)}.webp` }];
  return { content_type, [content_type]: { ...titleCard(title), sub_posters } };
}
const slideOf = (name) => titleSlide(titles.find((title) => title.name === name));
const bannerSlide = (banner, picture) => ({
  content_type: 'banner',
  banner: { ...banner, images: [`/images/slides/${picture}.webp`] },
});
const planSlide = (code) => ({
  content_type: 'subscription_plan',
  subscription_plan: {
    ...planWithCode(code),
    subscription_plan_background_image: [{ image_url: `/images/slides/${code}.webp` }],
  },
});

/** @type {Record<string, object[]>} rows by section name */
const SECTIONS = {
  premium_highlights: [
    bannerSlide(banners[0], 'all-services'),
    slideOf('The Monsoon Ledger'),
    slideOf('Mazhayude Kanakku'),
    planSlide('strimzo_sports'),
    slideOf('Rayalaseema Rocket'),
    { content_type: 'sport', sport: tournaments[0] },
    slideOf('Glass Monsoon'),
    bannerSlide(banners[2], 'quiz-night'),
  ],
  premium_services: [
    ...partners.map((service) => ({ provider: providerRecord(service) })),
    { upgrade_plan: true },
  ],
  get premium_live() {
    return matchesAhead().flatMap((match, index) =>
      [match, tournaments[index]].filter((sport) => sport && isInPlans(sport)).map((sport) => ({ sport })),
    );
  },
};

// Each row starts with titles that no earlier row starts with, so that the tab doesn't repeat itself.
const shown = new Set();
for (const [, section, , shows] of WIDGETS) {
  if (!shows) continue;
  const own = included.filter(shows);
  const fresh = own.filter((title) => !shown.has(title));
  fresh.slice(0, 15).forEach((title) => shown.add(title));
  SECTIONS[section] = [...fresh, ...own.filter((title) => !fresh.includes(title))].map(titleRow);
}

/** Marks whether the user's plans include a title. Offers of services that aren't partners stay unmarked. */
export function withOwnPlan(row, person) {
  const [[kind, record]] = Object.entries(row);
  if (!record.where_to_watch) return row;
  const own = goodPlans(person).flatMap(({ providers = [] }) => providers.map(({ _id }) => _id));
  const where_to_watch = record.where_to_watch.map((offer) =>
    partnerIds.has(offer.provider._id)
      ? { ...offer, from_user_subscription: own.includes(offer.provider._id) }
      : offer,
  );
  return { [kind]: { ...record, where_to_watch } };
}

export const premiumWidgets = () => ({ result: [{ active: widgets }] });

export function premiumRows({ query, headers, state }) {
  const person = state.person(headers);
  return (SECTIONS[query.section] ?? []).map((row) => (row.content_type ? row : withOwnPlan(row, person)));
}
