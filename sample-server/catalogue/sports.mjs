import { createId } from './random.mjs';
import { addHoursToNow } from './dates.mjs';
import { slugify } from './slugs.mjs';
import { getWatchPath, toProviderRecord, findService } from './services.mjs';

/** Tournaments without `startsInDays` have already started. */
const TOURNAMENTS = [
  {
    name: 'Monsoon Cricket League',
    sport: 'Cricket',
    category: 'T20',
    services: ['SonyLIV', 'Arena Live'],
    teams: [
      'Konkan Kites',
      'Deccan Drummers',
      'Malwa Mavericks',
      'Coromandel Crows',
      'Doaba Dynamos',
      'Sundarban Tigers',
    ],
  },
  {
    name: 'Himalaya Football Cup',
    sport: 'Football',
    category: 'Knockout',
    services: ['SonyLIV', 'Arena Live'],
    teams: ['Shillong Rovers', 'Gangtok United', 'Kohima Comets', 'Almora Athletic'],
  },
  {
    name: 'Raid Masters Kabaddi',
    sport: 'Kabaddi',
    category: 'League',
    // None of these services is a partner.
    services: ['Arena Live', 'Lumora', 'Tarang'],
    teams: ['Rohtak Raiders', 'Madurai Maarans', 'Satara Stallions', 'Guntur Giants'],
  },
  {
    name: 'Malabar Trophy',
    sport: 'Cricket',
    category: 'One day',
    services: ['SonyLIV'],
    teams: ['Kannur Coasters', 'Ponnani Pacers', 'Beypore Blues'],
    startsInDays: 12,
  },
  {
    name: 'Winter Test Series',
    sport: 'Cricket',
    category: 'Test',
    services: ['SonyLIV'],
    teams: ['Vidarbha Vikings', 'Awadh Archers'],
    startsInDays: 40,
  },
  {
    name: 'Backwater Football League',
    sport: 'Football',
    category: 'League',
    services: ['SonyLIV', 'Lumora'],
    teams: ['Alleppey Anchors', 'Kollam Cranes', 'Kumarakom Kings'],
    startsInDays: 5,
  },
];

const HOURS_PER_DAY = 24;
/** Start times of the second round, in hours from now: two matches are over, one is live, and the rest are upcoming. */
const SECOND_ROUND_START_HOURS = [
  -2 * HOURS_PER_DAY,
  -HOURS_PER_DAY,
  -1,
  3 * HOURS_PER_DAY,
  10 * HOURS_PER_DAY,
  5,
];
const MATCH_DURATION_HOURS = 3.5;

const createWatchOptions = (serviceNames, slug) =>
  serviceNames.map((name, index) => {
    const id = createId('offer', index ? `${slug} ${name}` : slug);
    const service = findService(name);
    return {
      _id: id,
      id,
      provider: toProviderRecord(service),
      subscription_type: 'subscription',
      price: '',
      movie_url: getWatchPath(service, slug),
      ...(service.partner && { partner_title_id: `live-${slug}` }),
    };
  });

function createSportsRecord(name, { sport, category, services }, fields) {
  const key = slugify(name);
  const strimzo_id = createId('sport-strimzo', name);
  return {
    _id: createId('sport', name),
    id: createId('sport', name),
    strimzo_id,
    name,
    content_type: 'sport',
    format: sport,
    sports_category: category,
    seo_url: `${key}/${strimzo_id}`,
    permalink: `${fields.matches ? 'tournament' : 'sports'}/${key}/${strimzo_id}`,
    posters: [`/images/posters/${key}.webp`],
    cover_image: `/images/backdrops/${key}.webp`,
    backdrop_url: `/images/backdrops/${key}.webp`,
    backdrops: [{ url: `/images/backdrops/${key}.webp` }],
    sub_posters: [{ image_url: `/images/backdrops/${key}.webp` }],
    primary_language: { name: 'Hindi' },
    languages: [{ name: 'Hindi' }, { name: 'English' }],
    other_languages: [{ name: 'English' }, { name: 'Tamil' }],
    certifications: [{ certification: 'U' }],
    genres: [],
    where_to_watch: createWatchOptions(services, key),
    strimzo_rating: null,
    ...fields,
  };
}

export const tournaments = TOURNAMENTS.map((tournament) => {
  const { name, sport, teams, services, startsInDays = -9 } = tournament;
  return createSportsRecord(name, tournament, {
    teams,
    event_schedule_start_date: addHoursToNow(startsInDays * HOURS_PER_DAY),
    event_schedule_end_date: addHoursToNow((startsInDays + 33) * HOURS_PER_DAY),
    // The app reads the services and certifications of a tournament from its first match.
    matches: [
      {
        where_to_watch: createWatchOptions(services, slugify(name)),
        certifications: [{ certification: 'U' }],
      },
    ],
    short_synopsis: `${teams.length} teams, one trophy and more opinions than seats.`,
    full_synopsis: `<p>${teams.length} teams, one trophy and more opinions than seats.</p><p>${teams.join(', ')} meet for five weeks of ${sport.toLowerCase()}. Every team plays every other one twice, and the best two meet under the lights on the last evening.</p>`,
  });
});

const createMatchTimes = (startsInHours) => ({
  event_schedule_start_date: addHoursToNow(startsInHours),
  event_schedule_end_date: addHoursToNow(startsInHours + MATCH_DURATION_HOURS),
});

const charityMatch = createSportsRecord(
  'Charity Match',
  { sport: 'Cricket', category: 'Six overs', services: ['SonyLIV'] },
  {
    teams: ['Studio Strikers', 'Playback Singers'],
    ...createMatchTimes(2 * HOURS_PER_DAY),
    full_synopsis:
      '<p>Actors bowl, singers bat, and a school in Ratnagiri gets a new roof.</p><p>Both captains have promised not to practise.</p>',
  },
);

/**
 * Returns who plays whom, and when. Tournaments without `startsInDays` are in their second round: each pair has played
 * before, at the other team's ground.
 */
function createFixtures({ teams, startsInDays }) {
  const pairs = teams.map((home, index) => ({ home, away: teams[(index + 1) % teams.length] }));
  if (startsInDays)
    return pairs.map((pair, index) => ({ ...pair, startsInHours: (startsInDays + index) * HOURS_PER_DAY }));
  return [
    ...pairs.map((pair, index) => ({ ...pair, startsInHours: SECOND_ROUND_START_HOURS[index] })),
    ...pairs.map(({ home, away }, index) => ({
      home: away,
      away: home,
      startsInHours: (index - 8) * HOURS_PER_DAY,
    })),
  ];
}

const tournamentMatches = TOURNAMENTS.flatMap((tournament, index) => {
  const record = tournaments[index];
  return createFixtures(tournament).map(({ home, away, startsInHours }) =>
    createSportsRecord(`${home} vs ${away}`, tournament, {
      tournament: { _id: record._id, name: record.name },
      tournament_name: record.name,
      teams: [home, away],
      ...createMatchTimes(startsInHours),
      full_synopsis: `<p>${home} host ${away}. Last season it was decided in the very last minute.</p><p>Both have lost a captain since, and found a drummer for the stands. The gates open two hours before the start.</p>`,
    }),
  );
});

const isPast = (time) => time <= new Date().toISOString();
export const isOver = (match) => isPast(match.event_schedule_end_date);
const isLive = (match) => isPast(match.event_schedule_start_date) && !isOver(match);

/** Matches start and end while the server runs, so `is_live_match` is a getter. */
export const matches = [...tournamentMatches, charityMatch].map((match) =>
  Object.defineProperty(match, 'is_live_match', { enumerable: true, get: () => isLive(match) }),
);

export const getLiveAndUpcomingMatches = () =>
  matches
    .filter((match) => !isOver(match))
    .sort((a, b) => a.event_schedule_start_date.localeCompare(b.event_schedule_start_date));

export const sportsRecords = [...tournaments, ...matches];
export const findSportsRecord = (id) =>
  sportsRecords.find((record) => record._id === id || record.strimzo_id === id);
export const findSportsRecordBySlug = (slug) => sportsRecords.find(({ name }) => slugify(name) === slug);
