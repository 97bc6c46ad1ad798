import { inventTitleSeeds } from './moreTitles.mjs';
import { actors, filmmakers, toShortPersonRecord } from './people.mjs';
import { createRandom, createId } from './random.mjs';
import { addDaysToToday, getToday } from './dates.mjs';
import { getLastSegment, slugify } from './slugs.mjs';
import { availableServices, getWatchPath, toProviderRecord, findService } from './services.mjs';
import { createSeasonsAndEpisodes, getSeriesAge } from './episodes.mjs';
import { TITLE_SEEDS } from './titleSeeds.mjs';
import { findGenre, languages } from './languagesAndGenres.mjs';

const RUNTIMES = { movie: [98, 176], documentary: [48, 96], short_film: [9, 28], show: [32, 58] };
const CERTIFICATIONS = ['U', 'U/A 7+', 'U/A 13+', 'U/A 16+', 'A'];
const RECOMMENDATION_REASONS = [
  'Because you like {genre}',
  'Popular with people who watch {language} titles',
  'From the makers of titles on your watchlist',
  'New on one of your services',
];
const MAX_GENERATED_TITLES_PER_LANGUAGE = 88;

const getSeedLines = () => {
  const handwrittenLines = Object.entries(TITLE_SEEDS).flatMap(([language, text]) =>
    text
      .trim()
      .split('\n')
      .map((line) => ({ language, line })),
  );
  const usedNames = new Set(handwrittenLines.map(({ line }) => line.split(' | ')[0]));
  const generatedLines = Object.keys(TITLE_SEEDS).flatMap((language) =>
    inventTitleSeeds(language, MAX_GENERATED_TITLES_PER_LANGUAGE, usedNames).map((line) => ({
      language,
      line,
    })),
  );
  return [...interleaveLanguages(handwrittenLines), ...interleaveLanguages(generatedLines)];
};

/** Mixes the languages evenly, as in a real catalogue. */
function interleaveLanguages(lines) {
  const positions = new Map();
  const counts = {};
  for (const entry of lines)
    positions.set(entry, (counts[entry.language] = (counts[entry.language] ?? 0) + 1));
  return [...lines].sort(
    (a, b) => positions.get(a) / counts[a.language] - positions.get(b) / counts[b.language],
  );
}

function createTitle({ language, line }, index) {
  const [name, seedType, genreList, plot] = line.split(' | ');
  // Don't use this generator for new fields: an additional call changes all later values, which tests rely on. Create
  // another one, as in `addFreeSeason`.
  const random = createRandom(name);
  // As on the real server, series can have different types, but the app must treat them all the same.
  const content_type = seedType === 'show' && random.boolean(0.15) ? 'web-series' : seedType;
  const isSeries = seedType === 'show' || seedType === 'tv-shows';
  const genres = genreList.split(', ').map(findGenre);
  const strimzo_id = createId('title-strimzo', name);
  const key = slugify(name);
  const age = getSeriesAge(name, pickAge(random, index));
  const minutes = random.integer(...(RUNTIMES[content_type] ?? RUNTIMES.show));
  const imageFile = `${key}.webp`;

  const title = {
    _id: createId('title', name),
    // In some records, `id` differs from `_id`.
    id: createId(index % 6 === 5 ? 'title-id' : 'title', name),
    strimzo_id,
    ...(index % 5 === 4 ? {} : { movie_id: 1000 + index }),
    name,
    content_type,
    seo_url: `${key}/${strimzo_id}`,
    permalink: `${isSeries ? 'show' : 'movie'}/${key}/${strimzo_id}`,
    posters: [`/images/posters/${imageFile}`],
    backdrops: [{ url: `/images/backdrops/${imageFile}` }],
    s3_backdrop: [`/images/backdrops/${imageFile}`],
    sub_posters: [{ image_url: `/images/backdrops/${imageFile}` }],
    images: `/images/backdrops/${imageFile}`,
    genres,
    primary_language: getLanguageRecord(language),
    languages: [getLanguageRecord(language)],
    release_date: addDaysToToday(-age),
    release_year: Number(addDaysToToday(-age).slice(0, 4)),
    runTime: formatRuntime(minutes),
    run_time: minutes,
    is_running_in_theaters: content_type === 'movie' && age > 0 && age < 25,
    short_synopsis: plot,
    full_synopsis: createSynopsis(plot, genres, language, random),
    certifications: [{ certification: random.pick(CERTIFICATIONS) }],
    qualities: QUALITIES.slice(0, 1 + (index % QUALITIES.length)),
    strimzo_rating: age < 0 ? null : Math.round(random.between(5.4, 9.4) * 10) / 10,
    critics_score: age < 0 ? null : 5 + (minutes % 45) / 10,
    match_score: Math.round(random.between(61, 99) * 10) / 10,
    recommendation_reason: random
      .pick(RECOMMENDATION_REASONS)
      .replace('{genre}', genres[0].name)
      .replace('{language}', language),
    videos_trailers: createTrailers(name, imageFile, random),
    casts: createCast(name, language, random),
    crews: createCrew(language, random),
    where_to_watch: createWatchOptions({ name, key, isSeries, content_type, age }, random),
  };
  return isSeries
    ? addNextSeason(addFreeSeason({ ...title, ...createSeasonsAndEpisodes(title, age, random) }))
    : title;
}

/**
 * The days until the next season of a series. The series has the new season's release date, but the watch options of
 * partners keep the original date.
 */
const DAYS_TO_NEXT_SEASON = { 'Gauri Maduve': 40 };

function addNextSeason(series) {
  const days = DAYS_TO_NEXT_SEASON[series.name];
  if (!days) return series;
  const where_to_watch = series.where_to_watch.map((entry) =>
    entry.partner_title_id ? { ...entry, available_from: series.release_date } : entry,
  );
  return { ...series, where_to_watch, release_date: addDaysToToday(days) };
}

function addFreeSeason(series) {
  const { name, seasons, episodes, where_to_watch } = series;
  const canBeFree = where_to_watch.length > 0 && !isInPlans(series) && !isFree(series);
  if (seasons.length < 2 || !canBeFree || createRandom(`free season of ${name}`).boolean(0.4)) return series;
  return {
    ...series,
    episodes: episodes.map((episode) =>
      episode.season_number === 1
        ? { ...episode, where_to_watch: [createFreeWatchOption({ key: episode.strimzo_id, isSeries: true })] }
        : episode,
    ),
  };
}
export const hasFreeSeason = (title) => !isFree(title) && !!title.episodes?.some(isFree);

const QUALITIES = ['HD', 'SD', '4K'];

/** Returns the age in days, negative for upcoming titles. The first 126 are handwritten, and mostly newer. */
const pickAge = (random, index) =>
  random.boolean(0.07)
    ? -random.integer(2, 60)
    : Math.floor(random.next() ** 2 * (index < 126 ? 900 : 6000)) + 1;

const getLanguageRecord = (name) => {
  const { _id } = languages.find((entry) => entry.language === name);
  return { _id, name };
};

const formatRuntime = (minutes) =>
  `${String(Math.floor(minutes / 60)).padStart(2, '0')}:${String(minutes % 60).padStart(2, '0')}:00`;

function createSynopsis(plot, genres, language, random) {
  const praise = random.pick([
    'What begins as a small favour becomes the longest week of several lives.',
    'Shot on real streets and in real weather, it takes its time, and then takes your breath away.',
    'Between an old promise and a new lie, everybody has to choose a side before the lights come back on.',
    'It is funny until it is not, and then it is funny again.',
  ]);
  const genreNames = genres.map((genre) => genre.name.toLowerCase()).join(' and ');
  return `<p>${plot}</p><p>${praise} A story of ${genreNames}, told in ${language} with an ensemble that never wastes a glance.</p>`;
}

const getYouTubeUrl = (id) => `https://www.youtube.com/watch?v=${id.slice(0, 11)}`;

/** Trailers that are sent out of order, as on the real server. */
const SHUFFLED_TRAILERS = { 'The Monsoon Ledger': ['Song Promo', 'Official Trailer', 'Teaser'] };

function createTrailers(name, imageFile, random) {
  const count = random.integer(1, 4);
  const labels = ['Official Trailer', 'Teaser', 'Behind the Scenes', 'Song Promo'].slice(0, count);
  return (SHUFFLED_TRAILERS[name] ?? labels).map((label, index) => ({
    _id: createId('trailer', name + label),
    title: `${name} | ${label}`,
    // Each trailer needs its own URL, because playlists drop duplicates. Some videos aren't on YouTube.
    video_url:
      label === 'Song Promo'
        ? `/media/trailer.mp4?title=${slugify(name)}`
        : getYouTubeUrl(createId('trailer-video', name + label)),
    thumbnail_url: `/images/stills/${index + 1}-${imageFile}`,
    order: SHUFFLED_TRAILERS[name] ? [3, 1, 2][index] : index + 1,
  }));
}

/** The name of each role, depending on who plays it. */
const ROLES = [
  { woman: 'Inspector Rathod', man: 'Inspector Rathod' },
  { woman: 'Meenakshi', man: 'Murugan' },
  { woman: 'The Stranger', man: 'The Stranger' },
  { woman: 'Maa Ji', man: 'Babu Ji' },
  { woman: 'Dr. Sen', man: 'Dr. Sen' },
  { woman: 'Rukhsana', man: 'Rustom' },
  { woman: 'Captain Devi', man: 'Captain Dev' },
  { woman: 'Amma', man: 'Appa' },
  { woman: 'Young Tara', man: 'Young Arjun' },
  { woman: 'The Landlady', man: 'The Landlord' },
  { woman: 'Sister Grace', man: 'Father Joseph' },
  { woman: 'Professor Iyer', man: 'Professor Iyer' },
];

const TITLES_WITH_LARGE_CAST = ['The Monsoon Ledger', 'Cloud Kitchen'];
const TITLE_WITH_MISSING_HEADSHOT = 'Cloud Kitchen';

function createCast(name, language, random) {
  const languageActors = actors.filter((person) => person.language === language);
  const guestActors = random.sample(actors, 2).filter((person) => !languageActors.includes(person));
  const mainRoles = random.sample(ROLES, 8);
  const roles = [...mainRoles, ...ROLES.filter((role) => !mainRoles.includes(role))];
  const cast = [...random.sample(languageActors, 5), ...guestActors];
  if (TITLES_WITH_LARGE_CAST.includes(name)) {
    const otherActors = actors.filter((person) => !cast.includes(person));
    cast.push(...otherActors.slice(0, 12 - cast.length));
  }
  return cast.map((person, index) => ({
    cast: {
      ...toShortPersonRecord(person),
      ...(name === TITLE_WITH_MISSING_HEADSHOT && index === 3 && { headshot: '' }),
    },
    character_name: roles[index][person.isWoman ? 'woman' : 'man'],
    order: index + 1,
  }));
}

const createCrew = (language, random) =>
  random
    .sample(
      filmmakers.filter((person) => person.language === language),
      4,
    )
    .map((person) => ({ crew: toShortPersonRecord(person), role_name: person.crewRole }));

const createWatchOption = (service, { key, isSeries, ...fields }) => {
  const path = getWatchPath(service, key);
  return {
    _id: createId('offer', service.key + key),
    id: createId('offer', service.key + key),
    provider: toProviderRecord(service),
    subscription_type: 'subscription',
    price: '',
    ...(isSeries ? { show_url: path } : { movie_url: path }),
    ...fields,
  };
};

/** Watch options that pages and tests rely on. */
const FIXED_WATCH_OPTIONS = {
  // Included in several plans.
  'Raat Pali': ({ key, isSeries }) => [
    createWatchOption(findService('ZEE5'), { key, isSeries, partner_title_id: `z5-${key}` }),
    createWatchOption(findService('Lumora'), { key, isSeries }),
  ],
  // Only available for free, on YouTube.
  'Tin Drum Cinema': (title) => [createFreeWatchOption(title)],
  // Free on YouTube, and also on a service that isn't in our plans.
  'Oru Naal Raja': (title) => [
    createFreeWatchOption(title),
    createWatchOption(findService('Tarang'), { key: title.key }),
  ],
  // One of its services has closed.
  'Nine Lanterns': ({ key }) => [
    createWatchOption(findService('Bioscoop'), { key }),
    createWatchOption(findService('Northlight'), { key }),
  ],
  // Not on any service.
  'Low Tide': () => [],
  // On ZEE5, but not in any plan.
  'Chhat Pe Chaand': ({ key }) => [createWatchOption(findService('ZEE5'), { key })],
  // In cinemas, and later on ZEE5.
  'Sarson De Phul': ({ key }) => [
    createWatchOption(findService('ZEE5'), {
      key,
      partner_title_id: `zee5-${key}`,
      available_from: addDaysToToday(21),
    }),
  ],
  // Included in our plans, but also free on YouTube.
  'Kaala Gulmohar': ({ key }) => [
    createWatchOption(findService('SonyLIV'), { key, partner_title_id: `sonyliv-${key}` }),
    createFreeWatchOption({ key }),
  ],
  // Free on YouTube: two series, a playlist and a Short.
  'Saat Baara': (title) => [createFreeWatchOption(title)],
  'Sarkari Bhoot': (title) => [createFreeWatchOption(title)],
  'Bijli Rani': ({ key }) => [
    createFreeWatchOption({ key }, `https://www.youtube.com/playlist?list=PL${createId('playlist', key)}`),
  ],
  'Ek Cup Zyada': ({ key }) => [
    createFreeWatchOption({ key }, `https://www.youtube.com/shorts/${createId('video', key).slice(0, 11)}`),
  ],
  // No longer available: one service has closed, and the other is no longer sold.
  'Half a Century': ({ key }) => [
    createWatchOption(findService('Bioscoop'), { key, partner_title_id: `bioscoop-${key}` }),
    createWatchOption(findService('Jharokha'), { key }),
  ],
  // Jharokha only plays it for users whose plan still includes the service.
  'Nights in Mahe': ({ key }) => [
    createWatchOption(findService('Jharokha'), { key, partner_title_id: `jharokha-${key}` }),
    createWatchOption(findService('Tarang'), { key }),
  ],
};

function createFreeWatchOption({ key, isSeries }, url = getYouTubeUrl(createId('video', key))) {
  const urlField = isSeries ? 'show_url' : 'movie_url';
  return createWatchOption(findService('YouTube'), {
    key,
    isSeries,
    subscription_type: 'free',
    [urlField]: url,
  });
}

const servicesWithRandomTitles = availableServices.filter((service) => !service.titles);
const partnersWithRandomTitles = servicesWithRandomTitles.filter((service) => service.partner);

function createWatchOptions(title, random) {
  const { name, key, isSeries, content_type, age } = title;
  if (FIXED_WATCH_OPTIONS[name]) return FIXED_WATCH_OPTIONS[name](title);
  const assignedService = availableServices.find((service) => service.titles?.includes(name));
  if (assignedService) {
    const partner_title_id = assignedService.partner && `${assignedService.key}-${key}`;
    return [createWatchOption(assignedService, { key, isSeries, partner_title_id })];
  }
  if (age < 0 && random.boolean(0.4)) return [];
  if (!isSeries && random.boolean(0.1)) return [createFreeWatchOption(title)];

  const watchOptions = [];
  if (random.boolean(0.5)) {
    const partner =
      content_type === 'documentary' ? findService('DocuBay') : random.pick(partnersWithRandomTitles);
    // A title only gets its `partner_title_id` on the release date.
    const fields =
      age < 0 ? { available_from: addDaysToToday(-age) } : { partner_title_id: `${partner.key}-${key}` };
    watchOptions.push(createWatchOption(partner, { key, isSeries, ...fields }));
  }
  // Only titles in `FIXED_WATCH_OPTIONS` are both free and in our plans. Upcoming titles aren't free yet.
  const canBeFree = !watchOptions.length && age >= 0;
  const competitors = servicesWithRandomTitles.filter((service) => !service.partner && !service.free);
  for (const service of random.sample(competitors, random.integer(watchOptions.length ? 0 : 1, 3))) {
    const isRental = random.boolean(0.25);
    watchOptions.push(
      createWatchOption(service, {
        key,
        isSeries,
        subscription_type: isRental ? 'rent' : random.boolean(0.15) && canBeFree ? 'free' : 'subscription',
        price: isRental ? `₹${random.pick([49, 79, 99, 149])}` : '',
        ...(age < 0 ? { available_from: addDaysToToday(-age) } : {}),
      }),
    );
  }
  // Cards only show the first watch option, so free ones come first.
  return [
    ...watchOptions.filter(isFreeWatchOption),
    ...watchOptions.filter((entry) => !isFreeWatchOption(entry)),
  ];
}

const isFreeWatchOption = ({ subscription_type }) => subscription_type === 'free';

/** Whether our plans include a title: its first watch option must have a `partner_title_id`, and be available now. */
export const isInPlans = ({ where_to_watch: [firstWatchOption] }) =>
  !!firstWatchOption?.partner_title_id &&
  firstWatchOption.provider.status &&
  !(firstWatchOption.available_from > getToday());

export const isFree = ({ where_to_watch }) => where_to_watch.some(isFreeWatchOption);

export const titles = getSeedLines().map(createTitle);

const titlesByKey = new Map();
for (const title of titles) {
  for (const key of [title._id, title.id, title.strimzo_id, slugify(title.name), String(title.movie_id)])
    titlesByKey.set(key, title);
}

/** Finds a title by an ID or a key, or by a path that ends with one. */
export const findTitle = (key) => titlesByKey.get(getLastSegment(key));

export const findSeriesOfEpisode = (id) =>
  shows.find((show) => show.episodes.some((episode) => episode.strimzo_id === id));

/** Leaves out what only the title's own page shows, because fifty full series would take up a megabyte. */
export function toShortTitleRecord({
  casts: _casts,
  crews: _crews,
  full_synopsis: _synopsis,
  ...shortRecord
}) {
  const episodes = shortRecord.episodes?.map(({ strimzo_id, season_number, episode_number, air_date }) => ({
    strimzo_id,
    season_number,
    episode_number,
    air_date,
  }));
  return episodes ? { ...shortRecord, episodes } : shortRecord;
}

export const isSeries = (title) => Boolean(title.episodes);
/** Returns the first release date. For an ongoing series, `release_date` may be that of the next season. */
export const getFirstReleaseDate = ({ release_date, episodes = [] }) =>
  episodes.reduce((earliest, { air_date }) => (air_date < earliest ? air_date : earliest), release_date);
export const isReleased = (title) => getFirstReleaseDate(title) <= getToday();
export const isOfType = (type) => (title) => title.content_type === type;
export const hasGenre = (name) => (title) => title.genres.some((genre) => genre.name === name);
export const isInLanguage =
  (...names) =>
  (title) =>
    names.includes(title.primary_language.name);

/** Removes the text from the posters, for screens that cover the bottom of each poster. */
export const withTextlessPosters = (record) => ({
  ...record,
  posters: record.posters.map((url) => url.replace('/posters/', '/textless/')),
});

/** Returns an entry of a ranking or of a person's titles, with the title in a field named after its type. */
export const toTitleEntry = (title) => ({ [isSeries(title) ? 'show' : 'movie']: toShortTitleRecord(title) });

export const movies = titles.filter((title) => !isSeries(title));
export const shows = titles.filter(isSeries);

export const countTitlesByType = (isIncluded) => ({
  total_movies: movies.filter(isIncluded).length,
  total_shows: shows.filter(isIncluded).length,
});

export function countServiceTitlesByType(service) {
  const serviceTitles = titles.filter((title) =>
    title.where_to_watch.some((entry) => entry.provider._id === service.id),
  );
  const count = (type) => serviceTitles.filter((title) => title.content_type === type).length;
  return {
    total_all_published: serviceTitles.length,
    total_movies_published: count('movie'),
    total_short_films_published: count('short_film'),
    total_documentaries_published: count('documentary'),
    total_shows_published: serviceTitles.filter(isSeries).length,
  };
}
