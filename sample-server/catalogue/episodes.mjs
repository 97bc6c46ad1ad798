import { dayFromToday, idFor, slug } from './random.mjs';

const EPISODE_NAMES =
  `The Wrong Address|A Loan of Sugar|Power Cut|What the Driver Saw|Second Plate|Rain Check|The Long Corridor|Tuesday's
Child|Nobody's Signature|Salt|An Honest Thief|The Last Tenant|Return Ticket|Half the Truth|Monsoon Session|The Guest List`
    .replace('\n', ' ')
    .split('|');

/** Returns the name, or the next one in the list that no other episode of the season has. */
function nextFree(name, taken) {
  let at = EPISODE_NAMES.indexOf(name);
  while (taken.has(EPISODE_NAMES[at])) at = (at + 1) % EPISODE_NAMES.length;
  return EPISODE_NAMES[at];
}

/** Sent out of order, as sorting is up to the app. Season 0 contains the specials. */
const MIXED_UP = { 'Chawl No. 7': [10, 1, 0, 2], 'Cloud Kitchen': [3, 1, 2] };

const LONG_SERIES = 'Cloud Kitchen';
/** Started 17 days ago, so that three episodes are out and two are still to come. */
const WEEKLY_SERIES = 'Thamarai Theru';

const YEAR = 365;
/** Returns the age of a series in days, raised if it's too young for its number of seasons. */
export const seriesAge = (name, age) => Math.max(age, YEAR * ((MIXED_UP[name]?.length ?? 0) - 1));

/**
 * Makes the seasons and episodes of a series. The first episode airs on the release day.
 * @param {number} age days since the release, or negative if it's still to come
 */
export function makeEpisodes(title, age, chance) {
  const seasonCount = Math.min(chance.whole(1, 3), 1 + Math.max(0, Math.floor(age / YEAR)));
  const numbers = MIXED_UP[title.name] ?? Array.from({ length: seasonCount }, (_, index) => index + 1);
  const perSeason = title.name === LONG_SERIES ? 12 : chance.whole(5, 8);
  const isRunning = chance.happens(0.5);
  const newest = chance.whole(0, 6);

  const inOrder = [...numbers].sort((a, b) => (a || Infinity) - (b || Infinity));
  /** Returns how many days ago an episode aired. They come out weekly, or faster if there wasn't enough time. */
  const daysAgo = (season, episode) => {
    const place = inOrder.indexOf(season);
    const isLast = place > 0 && place === inOrder.length - 1;
    const start =
      isLast && isRunning ? newest + (perSeason - 1) * 7 : Math.round(age * (1 - place / inOrder.length));
    const isWeekly = start < 0 || title.name === WEEKLY_SERIES;
    const pause = isWeekly ? 7 : Math.min(7, Math.floor(start / perSeason));
    return start - (episode - 1) * pause;
  };

  const episodes = numbers.flatMap((season_number) => {
    const taken = new Set();
    return Array.from({ length: perSeason }, (_, index) => {
      const episode_number = index + 1;
      const minutes = chance.whole(24, 56);
      const name = nextFree(chance.pick(EPISODE_NAMES), taken);
      taken.add(name);
      const still = `/images/stills/${season_number * 10 + episode_number}-${slug(title.name)}.webp`;
      return {
        _id: idFor('episode', `${title.name} ${season_number} ${episode_number}`),
        strimzo_id: idFor('episode-strimzo', `${title.name} ${season_number} ${episode_number}`),
        season_number,
        episode_number,
        name: `E${episode_number}. ${name}`,
        air_date: dayFromToday(-daysAgo(season_number, episode_number)),
        run_time: minutes,
        runTime: `${minutes} min`,
        backdrop_url: index % 4 === 3 ? null : still,
        backdrops: [{ url: still }],
        poster_url: still,
        where_to_watch: title.where_to_watch,
        watch_url: title.where_to_watch[0]?.show_url,
      };
    });
  });
  const seasons = numbers.map((season_number) => ({
    _id: idFor('season', `${title.name} ${season_number}`),
    season_number,
    name: season_number ? `Season ${season_number}` : 'Specials',
    episode_count: perSeason,
  }));
  return { seasons, episodes };
}
