import { dayFromToday, idFor, slug } from './random.mjs';
import { providerRecord, serviceNamed } from './services.mjs';

const TOURNAMENTS = [
  {
    name: 'Monsoon Cricket League',
    sport: 'Cricket',
    format: 'T20',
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
    format: 'Knockout',
    teams: ['Shillong Rovers', 'Gangtok United', 'Kohima Comets', 'Almora Athletic'],
  },
  {
    name: 'Raid Masters Kabaddi',
    sport: 'Kabaddi',
    format: 'League',
    teams: ['Rohtak Raiders', 'Madurai Maarans', 'Satara Stallions', 'Guntur Giants'],
  },
];

const offers = (link) => [
  {
    _id: idFor('offer', link),
    id: idFor('offer', link),
    provider: providerRecord(serviceNamed('SonyLIV')),
    subscription_type: 'subscription',
    price: '',
    movie_url: `https://sonyliv.example/live/${link}`,
    partner_title_id: `live-${link}`,
  },
  {
    _id: idFor('offer', `${link} arena`),
    id: idFor('offer', `${link} arena`),
    provider: providerRecord(serviceNamed('Arena Live')),
    subscription_type: 'subscription',
    price: '',
    movie_url: `https://arena-live.example/live/${link}`,
  },
];

function sportItem(name, { sport, format }, more) {
  const key = slug(name);
  const strimzo_id = idFor('sport-strimzo', name);
  return {
    _id: idFor('sport', name),
    id: idFor('sport', name),
    strimzo_id,
    name,
    content_type: 'sport',
    format,
    sports_category: sport,
    seo_url: `${key}/${strimzo_id}`,
    permalink: `sports/${key}/${strimzo_id}`,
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
    where_to_watch: offers(key),
    strimzo_rating: null,
    ...more,
  };
}

export const tournaments = TOURNAMENTS.map((tournament) =>
  sportItem(tournament.name, tournament, {
    teams: tournament.teams,
    event_schedule_start_date: `${dayFromToday(-9)}T14:00:00.000Z`,
    event_schedule_end_date: `${dayFromToday(24)}T17:30:00.000Z`,
    matches: [{ where_to_watch: offers(slug(tournament.name)), certifications: [{ certification: 'U' }] }],
    short_synopsis: `${tournament.teams.length} teams, one trophy and more opinions than seats.`,
    full_synopsis: `<p>${tournament.teams.join(', ')} meet for five weeks of ${tournament.sport.toLowerCase()}.</p>`,
  }),
);

export const matches = TOURNAMENTS.flatMap((tournament, index) => {
  const record = tournaments[index];
  const { teams } = tournament;
  const pairs = teams.map((home, place) => [home, teams[(place + 1) % teams.length]]);
  return pairs.map(([home, away], place) =>
    sportItem(`${home} vs ${away}`, tournament, {
      tournament: { _id: record._id, name: record.name },
      tournament_name: record.name,
      teams: [home, away],
      is_live_match: place === 2,
      event_schedule_start_date: `${dayFromToday(place - 2)}T14:00:00.000Z`,
      event_schedule_end_date: `${dayFromToday(place - 2)}T17:30:00.000Z`,
      short_synopsis: `${home} host ${away}. Last season it took the very last minute to decide.`,
    }),
  );
});

export const sportItems = [...tournaments, ...matches];
export const sportWithId = (id) => sportItems.find((item) => item._id === id || item.strimzo_id === id);
