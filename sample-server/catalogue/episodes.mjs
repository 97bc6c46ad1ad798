import { createId } from './random.mjs';
import { addDaysToToday } from './dates.mjs';
import { slugify } from './slugs.mjs';

const EPISODE_NAMES = (
  'The Wrong Address|A Loan of Sugar|Power Cut|What the Driver Saw|Second Plate|Rain Check|The Long Corridor|' +
  "Tuesday's Child|Nobody's Signature|Salt|An Honest Thief|The Last Tenant|Return Ticket|Half the Truth|" +
  'Monsoon Session|The Guest List'
).split('|');

function getUnusedName(name, usedNames) {
  let index = EPISODE_NAMES.indexOf(name);
  while (usedNames.has(EPISODE_NAMES[index])) index = (index + 1) % EPISODE_NAMES.length;
  return EPISODE_NAMES[index];
}

/** Season numbers in the order they are sent, to test that the app sorts them. Season 0 contains the specials. */
const SEASON_ORDERS = { 'Chawl No. 7': [10, 1, 0, 2], 'Cloud Kitchen': [3, 1, 2] };

const LONG_SERIES = 'Cloud Kitchen';
/** This series started 17 days ago, so three of its weekly episodes are out, and two are still to come. */
const WEEKLY_SERIES = 'Thamarai Theru';

const DAYS_PER_YEAR = 365;
/** Returns the age of a series in days. It must be old enough for its number of seasons. */
export const getSeriesAge = (name, pickedAge) =>
  Math.max(pickedAge, DAYS_PER_YEAR * ((SEASON_ORDERS[name]?.length ?? 0) - 1));

/**
 * Creates the seasons and episodes of a series. The first episode airs on the release date.
 * @param {number} age days since the release, negative for upcoming series
 */
export function createSeasonsAndEpisodes(title, age, random) {
  const seasonCount = Math.min(random.integer(1, 3), 1 + Math.max(0, Math.floor(age / DAYS_PER_YEAR)));
  const seasonNumbers =
    SEASON_ORDERS[title.name] ?? Array.from({ length: seasonCount }, (_, index) => index + 1);
  const episodesPerSeason = title.name === LONG_SERIES ? 12 : random.integer(5, 8);
  const hasJustEnded = random.boolean(0.5);
  const daysSinceLastEpisode = random.integer(0, 6);

  // The specials, season 0, come last.
  const sortedSeasonNumbers = [...seasonNumbers].sort((a, b) => (a || Infinity) - (b || Infinity));
  /** Returns how many days ago an episode aired. Intervals are a week, or less if the season is too recent for that. */
  const getEpisodeAge = (season, episode) => {
    const seasonIndex = sortedSeasonNumbers.indexOf(season);
    const isLastSeason = seasonIndex > 0 && seasonIndex === sortedSeasonNumbers.length - 1;
    const seasonAge =
      isLastSeason && hasJustEnded
        ? daysSinceLastEpisode + (episodesPerSeason - 1) * 7
        : Math.round(age * (1 - seasonIndex / sortedSeasonNumbers.length));
    const isWeekly = seasonAge < 0 || title.name === WEEKLY_SERIES;
    const daysBetweenEpisodes = isWeekly ? 7 : Math.min(7, Math.floor(seasonAge / episodesPerSeason));
    return seasonAge - (episode - 1) * daysBetweenEpisodes;
  };

  const episodes = seasonNumbers.flatMap((season_number) => {
    const usedNames = new Set();
    return Array.from({ length: episodesPerSeason }, (_, index) => {
      const episode_number = index + 1;
      const minutes = random.integer(24, 56);
      const name = getUnusedName(random.pick(EPISODE_NAMES), usedNames);
      usedNames.add(name);
      const stillPath = `/images/stills/${season_number * 10 + episode_number}-${slugify(title.name)}.webp`;
      return {
        _id: createId('episode', `${title.name} ${season_number} ${episode_number}`),
        strimzo_id: createId('episode-strimzo', `${title.name} ${season_number} ${episode_number}`),
        season_number,
        episode_number,
        name: `E${episode_number}. ${name}`,
        air_date: addDaysToToday(-getEpisodeAge(season_number, episode_number)),
        run_time: minutes,
        runTime: `${minutes} min`,
        // Every fourth episode has its picture only in the fields below.
        backdrop_url: index % 4 === 3 ? null : stillPath,
        backdrops: [{ url: stillPath }],
        poster_url: stillPath,
        where_to_watch: title.where_to_watch,
        watch_url: title.where_to_watch[0]?.show_url,
      };
    });
  });
  const seasons = seasonNumbers.map((season_number) => ({
    _id: createId('season', `${title.name} ${season_number}`),
    season_number,
    name: season_number ? `Season ${season_number}` : 'Specials',
    episode_count: episodesPerSeason,
  }));
  return { seasons, episodes };
}
