import { dayFromToday, idFor, slug } from './random.mjs';

const EPISODE_NAMES =
  `The Wrong Address|A Loan of Sugar|Power Cut|What the Driver Saw|Second Plate|Rain Check|The Long Corridor|Tuesday's
Child|Nobody's Signature|Salt|An Honest Thief|The Last Tenant|Return Ticket|Half the Truth|Monsoon Session|The Guest List`
    .replace('\n', ' ')
    .split('|');

/** Sent out of order: viewing order is the app's business. Season 0 holds the specials. */
const MIXED_UP = { 'Chawl No. 7': [10, 1, 0, 2], 'Cloud Kitchen': [3, 1, 2] };

const LONG_SERIES = 'Cloud Kitchen';

/** @returns seasons and episodes of a series; the newest episode of a running one came out this week */
export function makeEpisodes(title, chance) {
  const numbers = MIXED_UP[title.name] ?? Array.from({ length: chance.whole(1, 3) }, (_, index) => index + 1);
  const perSeason = title.name === LONG_SERIES ? 12 : chance.whole(5, 8);
  const isRunning = chance.happens(0.35);
  const newest = isRunning ? chance.whole(0, 6) : chance.whole(30, 700);
  const last = Math.max(...numbers);

  const episodes = numbers.flatMap((season_number) =>
    Array.from({ length: perSeason }, (_, index) => {
      const episode_number = index + 1;
      const minutes = chance.whole(24, 56);
      const name = chance.pick(EPISODE_NAMES);
      const daysAgo = newest + (perSeason - episode_number) * 7 + (last - season_number) * 300;
      const still = `/images/stills/${season_number * 10 + episode_number}-${slug(title.name)}.webp`;
      return {
        _id: idFor('episode', `${title.name} ${season_number} ${episode_number}`),
        strimzo_id: idFor('episode-strimzo', `${title.name} ${season_number} ${episode_number}`),
        season_number,
        episode_number,
        name: `E${episode_number}. ${name}`,
        air_date: dayFromToday(-daysAgo),
        run_time: minutes,
        runTime: `${minutes} min`,
        backdrop_url: index % 4 === 3 ? null : still,
        backdrops: [{ url: still }],
        poster_url: still,
        where_to_watch: title.where_to_watch,
        watch_url: title.where_to_watch[0]?.show_url,
      };
    }),
  );
  const seasons = numbers.map((season_number) => ({
    _id: idFor('season', `${title.name} ${season_number}`),
    season_number,
    name: season_number ? `Season ${season_number}` : 'Specials',
    episode_count: perSeason,
  }));
  return { seasons, episodes };
}
