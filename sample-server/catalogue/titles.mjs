import { inventTitles } from './moreTitles.mjs';
import { actors, filmMakers, personCard } from './people.mjs';
import { chanceFor, dayFromToday, idFor, lastPart, slug } from './random.mjs';
import { openServices, partnerPath, providerRecord, serviceNamed } from './services.mjs';
import { makeEpisodes, seriesAge } from './episodes.mjs';
import { TITLE_SEEDS } from './titleSeeds.mjs';
import { genreNamed, languages } from './vocabulary.mjs';

const KINDS = { m: 'movie', s: 'show', t: 'tv-shows', f: 'short_film', d: 'documentary' };
const RUN_TIMES = { movie: [98, 176], documentary: [48, 96], short_film: [9, 28], show: [32, 58] };
const CERTIFICATIONS = ['U', 'U/A 7+', 'U/A 13+', 'U/A 16+', 'A'];
const REASONS = [
  'Because you like {genre}',
  'Popular among people who watch in {language}',
  'From the makers of titles on your watchlist',
  'New on a service that you have',
];
const COMPANY = 88;

const seedLines = () => {
  const written = Object.entries(TITLE_SEEDS).flatMap(([language, text]) =>
    text
      .trim()
      .split('\n')
      .map((line) => ({ language, line })),
  );
  const taken = new Set(written.map(({ line }) => line.split(' | ')[0]));
  const company = Object.keys(TITLE_SEEDS).flatMap((language) =>
    inventTitles(language, COMPANY, taken).map((line) => ({ language, line })),
  );
  return [...interleave(written), ...interleave(company)];
};

/** Mixes the languages, like a real front page. */
function interleave(lines) {
  const place = new Map();
  const counts = {};
  for (const entry of lines) place.set(entry, (counts[entry.language] = (counts[entry.language] ?? 0) + 1));
  return [...lines].sort((a, b) => place.get(a) / counts[a.language] - place.get(b) / counts[b.language]);
}

function makeTitle({ language, line }, order) {
  const [name, kind, genreList, plot] = line.split(' | ');
  // Another call of `chance` here would change all later values, and tests know these titles. New fields need their own
  // `chanceFor`, as in `withFreeSeason`.
  const chance = chanceFor(name);
  // The service has two terms for series. The app must treat them alike.
  const content_type = kind === 's' && chance.happens(0.15) ? 'web-series' : KINDS[kind];
  const isSeries = kind === 's' || kind === 't';
  const genres = genreList.split(', ').map(genreNamed);
  const strimzo_id = idFor('title-strimzo', name);
  const key = slug(name);
  const age = seriesAge(name, releaseAge(chance, order));
  const minutes = chance.whole(...(RUN_TIMES[content_type] ?? RUN_TIMES.show));
  const picture = `${key}.webp`;

  const title = {
    _id: idFor('title', name),
    // In some records, `id` differs from `_id`.
    id: idFor(order % 6 === 5 ? 'title-id' : 'title', name),
    strimzo_id,
    ...(order % 5 === 4 ? {} : { movie_id: 1000 + order }),
    name,
    content_type,
    seo_url: `${key}/${strimzo_id}`,
    permalink: `${isSeries ? 'show' : 'movie'}/${key}/${strimzo_id}`,
    posters: [`/images/posters/${picture}`],
    backdrops: [{ url: `/images/backdrops/${picture}` }],
    s3_backdrop: [`/images/backdrops/${picture}`],
    sub_posters: [{ image_url: `/images/backdrops/${picture}` }],
    images: `/images/backdrops/${picture}`,
    genres,
    primary_language: languageRecord(language),
    languages: [languageRecord(language)],
    release_date: dayFromToday(-age),
    release_year: Number(dayFromToday(-age).slice(0, 4)),
    runTime: clock(minutes),
    run_time: minutes,
    is_running_in_theaters: content_type === 'movie' && age > 0 && age < 25,
    short_synopsis: plot,
    full_synopsis: synopsis(plot, genres, language, chance),
    certifications: [{ certification: chance.pick(CERTIFICATIONS) }],
    qualities: QUALITIES.slice(0, 1 + (order % QUALITIES.length)),
    strimzo_rating: age < 0 ? null : Math.round(chance.between(5.4, 9.4) * 10) / 10,
    critics_score: age < 0 ? null : 5 + (minutes % 45) / 10,
    match_score: Math.round(chance.between(61, 99) * 10) / 10,
    recommendation_reason: chance
      .pick(REASONS)
      .replace('{genre}', genres[0].name)
      .replace('{language}', language),
    videos_trailers: trailersOf(name, picture, chance),
    casts: castOf(name, language, chance),
    crews: crewOf(language, chance),
    where_to_watch: offersOf({ name, key, isSeries, content_type, age }, chance),
  };
  return isSeries ? withNextSeason(withFreeSeason({ ...title, ...makeEpisodes(title, age, chance) })) : title;
}

/** Days until the next season, which gives a running series its release date. Partner offers keep the original date. */
const NEXT_SEASONS = { 'Gauri Maduve': 40 };

function withNextSeason(series) {
  const days = NEXT_SEASONS[series.name];
  if (!days) return series;
  const where_to_watch = series.where_to_watch.map((entry) =>
    entry.partner_title_id ? { ...entry, available_from: series.release_date } : entry,
  );
  return { ...series, where_to_watch, release_date: dayFromToday(days) };
}

/** Some services show the first season for free on YouTube, to win viewers for the others. */
function withFreeSeason(series) {
  const { name, seasons, episodes, where_to_watch } = series;
  const canBeFree = where_to_watch.length > 0 && !isInPlans(series) && !isFree(series);
  if (seasons.length < 2 || !canBeFree || chanceFor(`free season of ${name}`).happens(0.4)) return series;
  return {
    ...series,
    episodes: episodes.map((episode) =>
      episode.season_number === 1
        ? { ...episode, where_to_watch: [freeVideo({ key: episode.strimzo_id, isSeries: true })] }
        : episode,
    ),
  };
}
export const hasFreeSeason = (title) => !isFree(title) && !!title.episodes?.some(isFree);

const QUALITIES = ['HD', 'SD', '4K'];

/** Returns the age in days, negative for a few upcoming titles. The first ones are popular, so they're newer. */
const releaseAge = (chance, order) =>
  chance.happens(0.07)
    ? -chance.whole(2, 60)
    : Math.floor(chance.next() ** 2 * (order < 126 ? 900 : 6000)) + 1;

const languageRecord = (name) => {
  const { _id } = languages.find((entry) => entry.language === name);
  return { _id, name };
};

const clock = (minutes) =>
  `${String(Math.floor(minutes / 60)).padStart(2, '0')}:${String(minutes % 60).padStart(2, '0')}:00`;

function synopsis(plot, genres, language, chance) {
  const praise = chance.pick([
    'What begins as a small favour becomes the longest week of several lives.',
    'Shot on real streets and in real weather, it takes its time, and then takes your breath away.',
    'Between an old promise and a new lie, everybody has to choose a side before the lights come back on.',
    'It is funny until it is not, and then it is funny again.',
  ]);
  const sort = genres.map((genre) => genre.name.toLowerCase()).join(' and ');
  return `<p>${plot}</p><p>${praise} A story of ${sort}, told in ${language} with an ensemble that never wastes a glance.</p>`;
}

const youTubeAddress = (id) => `https://www.youtube.com/watch?v=${id.slice(0, 11)}`;

/** Sent out of order, as servers sometimes do. */
const SHUFFLED_TRAILERS = { 'The Monsoon Ledger': ['Song Promo', 'Official Trailer', 'Teaser'] };

function trailersOf(name, picture, chance) {
  const count = chance.whole(1, 4);
  const labels = ['Official Trailer', 'Teaser', 'Behind the Scenes', 'Song Promo'].slice(0, count);
  return (SHUFFLED_TRAILERS[name] ?? labels).map((label, index) => ({
    _id: idFor('trailer', name + label),
    title: `${name} | ${label}`,
    // Each trailer needs its own URL, because playlists drop duplicates. Some videos aren't on YouTube.
    video_url:
      label === 'Song Promo'
        ? `/media/trailer.mp4?title=${slug(name)}`
        : youTubeAddress(idFor('trailer-video', name + label)),
    thumbnail_url: `/images/stills/${index + 1}-${picture}`,
    order: SHUFFLED_TRAILERS[name] ? [3, 1, 2][index] : index + 1,
  }));
}

/** Each role as played by a woman and by a man. */
const ROLES = [
  ['Inspector Rathod', 'Inspector Rathod'],
  ['Meenakshi', 'Murugan'],
  ['The Stranger', 'The Stranger'],
  ['Maa Ji', 'Babu Ji'],
  ['Dr. Sen', 'Dr. Sen'],
  ['Rukhsana', 'Rustom'],
  ['Captain Devi', 'Captain Dev'],
  ['Amma', 'Appa'],
  ['Young Tara', 'Young Arjun'],
  ['The Landlady', 'The Landlord'],
  ['Sister Grace', 'Father Joseph'],
  ['Professor Iyer', 'Professor Iyer'],
];

/** Titles with a cast of twelve. In the second one, an actor has no picture. */
const LARGE_CASTS = ['The Monsoon Ledger', 'Cloud Kitchen'];

function castOf(name, language, chance) {
  const own = actors.filter((person) => person.language === language);
  const guests = chance.some(actors, 2).filter((person) => !own.includes(person));
  const chosen = chance.some(ROLES, 8);
  const roles = [...chosen, ...ROLES.filter((role) => !chosen.includes(role))];
  const cast = [...chance.some(own, 5), ...guests];
  if (LARGE_CASTS.includes(name)) {
    const others = actors.filter((person) => !cast.includes(person));
    cast.push(...others.slice(0, 12 - cast.length));
  }
  return cast.map((person, index) => ({
    cast: { ...personCard(person), ...(name === LARGE_CASTS[1] && index === 3 && { headshot: '' }) },
    character_name: roles[index][person.woman ? 0 : 1],
    order: index + 1,
  }));
}

const crewOf = (language, chance) =>
  chance
    .some(
      filmMakers.filter((person) => person.language === language),
      4,
    )
    .map((person) => ({ crew: personCard(person), role_name: person.craft }));

const offer = (service, { key, isSeries, ...more }) => {
  const link = partnerPath(service, key);
  return {
    _id: idFor('offer', service.key + key),
    id: idFor('offer', service.key + key),
    provider: providerRecord(service),
    subscription_type: 'subscription',
    price: '',
    ...(isSeries ? { show_url: link } : { movie_url: link }),
    ...more,
  };
};

/** Offers that pages and tests rely on. */
const FIXED_OFFERS = {
  // Comes with several plans.
  'Raat Pali': ({ key, isSeries }) => [
    offer(serviceNamed('ZEE5'), { key, isSeries, partner_title_id: `z5-${key}` }),
    offer(serviceNamed('Lumora'), { key, isSeries }),
  ],
  // Only available for free, on YouTube.
  'Tin Drum Cinema': (title) => [freeVideo(title)],
  'Oru Naal Raja': (title) => [freeVideo(title), offer(serviceNamed('Tarang'), { key: title.key })],
  // One of its services has closed.
  'Nine Lanterns': ({ key }) => [
    offer(serviceNamed('Bioscoop'), { key }),
    offer(serviceNamed('Northlight'), { key }),
  ],
  'Low Tide': () => [],
  // On ZEE5, but not in any plan.
  'Chhat Pe Chaand': ({ key }) => [offer(serviceNamed('ZEE5'), { key })],
  // In cinemas first.
  'Sarson De Phul': ({ key }) => [
    offer(serviceNamed('ZEE5'), {
      key,
      partner_title_id: `zee5-${key}`,
      available_from: dayFromToday(21),
    }),
  ],
  'Kaala Gulmohar': ({ key }) => [
    offer(serviceNamed('SonyLIV'), { key, partner_title_id: `sonyliv-${key}` }),
    freeVideo({ key }),
  ],
  // YouTube also has series, playlists and Shorts.
  'Saat Baara': (title) => [freeVideo(title)],
  'Sarkari Bhoot': (title) => [freeVideo(title)],
  'Bijli Rani': ({ key }) => [
    freeVideo({ key }, `https://www.youtube.com/playlist?list=PL${idFor('playlist', key)}`),
  ],
  'Ek Cup Zyada': ({ key }) => [
    freeVideo({ key }, `https://www.youtube.com/shorts/${idFor('video', key).slice(0, 11)}`),
  ],
  // Not available anywhere: one service has closed, and the other is no longer sold and offers it in no plan.
  'Half a Century': ({ key }) => [
    offer(serviceNamed('Bioscoop'), { key, partner_title_id: `bioscoop-${key}` }),
    offer(serviceNamed('Jharokha'), { key }),
  ],
  // Jharokha plays it for users who still have that service in their plan.
  'Nights in Mahe': ({ key }) => [
    offer(serviceNamed('Jharokha'), { key, partner_title_id: `jharokha-${key}` }),
    offer(serviceNamed('Tarang'), { key }),
  ],
};

function freeVideo({ key, isSeries }, address = youTubeAddress(idFor('video', key))) {
  const link = isSeries ? 'show_url' : 'movie_url';
  return offer(serviceNamed('YouTube'), { key, isSeries, subscription_type: 'free', [link]: address });
}

const dealtTo = openServices.filter((service) => !service.titles);
const partners = dealtTo.filter((service) => service.partner);

function offersOf(title, chance) {
  const { name, key, isSeries, content_type, age } = title;
  if (FIXED_OFFERS[name]) return FIXED_OFFERS[name](title);
  const owner = openServices.find((service) => service.titles?.includes(name));
  if (owner) {
    const partner_title_id = owner.partner && `${owner.key}-${key}`;
    return [offer(owner, { key, isSeries, partner_title_id })];
  }
  if (age < 0 && chance.happens(0.4)) return [];
  if (!isSeries && chance.happens(0.1)) return [freeVideo(title)];

  const offers = [];
  if (chance.happens(0.5)) {
    const partner = content_type === 'documentary' ? serviceNamed('DocuBay') : chance.pick(partners);
    // Partners assign their ID on the release day.
    const more =
      age < 0 ? { available_from: dayFromToday(-age) } : { partner_title_id: `${partner.key}-${key}` };
    offers.push(offer(partner, { key, isSeries, ...more }));
  }
  // Titles in our plans aren't free elsewhere, and upcoming ones aren't free yet.
  const canBeFree = !offers.length && age >= 0;
  const others = dealtTo.filter((service) => !service.partner && !service.free);
  for (const service of chance.some(others, chance.whole(offers.length ? 0 : 1, 3))) {
    const rental = chance.happens(0.25);
    offers.push(
      offer(service, {
        key,
        isSeries,
        subscription_type: rental ? 'rent' : chance.happens(0.15) && canBeFree ? 'free' : 'subscription',
        price: rental ? `₹${chance.pick([49, 79, 99, 149])}` : '',
        ...(age < 0 ? { available_from: dayFromToday(-age) } : {}),
      }),
    );
  }
  // Cards show the first one.
  return [...offers.filter(isFreeOffer), ...offers.filter((entry) => !isFreeOffer(entry))];
}

const isFreeOffer = ({ subscription_type }) => subscription_type === 'free';

/** Our plans include titles that a partner shows now and has an ID for. Such an offer comes first. */
export const isInPlans = ({ where_to_watch: [first] }) =>
  !!first?.partner_title_id && first.provider.status && !(first.available_from > dayFromToday(0));

export const isFree = ({ where_to_watch }) => where_to_watch.some(isFreeOffer);

export const titles = seedLines().map(makeTitle);

const byKey = new Map();
for (const title of titles) {
  for (const key of [title._id, title.id, title.strimzo_id, slug(title.name), String(title.movie_id)])
    byKey.set(key, title);
}

/** Finds a title by an ID or key, or by an address that ends with one. */
export const titleWithKey = (key) => byKey.get(lastPart(key));

/** Returns the series of an episode. */
export const seriesWith = (id) =>
  shows.find((show) => show.episodes.some((episode) => episode.strimzo_id === id));

/** Lists omit what only a title's own page shows, as fifty full series would be a megabyte. */
export function titleCard({ casts: _casts, crews: _crews, full_synopsis: _synopsis, ...card }) {
  const episodes = card.episodes?.map(({ strimzo_id, season_number, episode_number, air_date }) => ({
    strimzo_id,
    season_number,
    episode_number,
    air_date,
  }));
  return episodes ? { ...card, episodes } : card;
}

export const isSeries = (title) => Boolean(title.episodes);
/** Returns the first release date. For a running series, `release_date` may be that of the next season. */
export const firstDay = ({ release_date, episodes = [] }) =>
  episodes.reduce((first, { air_date }) => (air_date < first ? air_date : first), release_date);
export const isOut = (title) => firstDay(title) <= dayFromToday(0);
export const isOfKind = (kind) => (title) => title.content_type === kind;
export const isGenre = (name) => (title) => title.genres.some((genre) => genre.name === name);
export const speaks =
  (...names) =>
  (title) =>
    names.includes(title.primary_language.name);

/** For places that cover the bottom of a poster, where the text is. */
export const wordless = (card) => ({
  ...card,
  posters: card.posters.map((address) => address.replace('/posters/', '/wordless/')),
});

/** In rankings and people, titles are in a field named after their type. */
export const titleRow = (title) => ({ [isSeries(title) ? 'show' : 'movie']: titleCard(title) });

export const movies = titles.filter((title) => !isSeries(title));
export const shows = titles.filter(isSeries);

/** Counts the titles of a genre or language. */
export const totalsOf = (isCounted) => ({
  total_movies: movies.filter(isCounted).length,
  total_shows: shows.filter(isCounted).length,
});

/** Counts a service's titles by type. */
export function titleCountsOf(service) {
  const own = titles.filter((title) =>
    title.where_to_watch.some((entry) => entry.provider._id === service.id),
  );
  const count = (kind) => own.filter((title) => title.content_type === kind).length;
  return {
    total_all_published: own.length,
    total_movies_published: count('movie'),
    total_short_films_published: count('short_film'),
    total_documentaries_published: count('documentary'),
    total_shows_published: own.filter(isSeries).length,
  };
}
