import type { EpisodeRecord } from '@/constants/records';

/** Compares only the day, as the rest differs between services. Episodes without a date keep their place. */
const airDay = ({ air_date = '' }: EpisodeRecord) => air_date.slice(0, 10);
export const compareAirDays = (a: EpisodeRecord, b: EpisodeRecord): number =>
  airDay(a) && airDay(b) ? airDay(a).localeCompare(airDay(b)) : 0;

/** For episodes of the same season. Those of daily shows have dates, but no numbers. */
export const compareEpisodeNumbers = (a: EpisodeRecord, b: EpisodeRecord): number =>
  (a.episode_number ?? 0) - (b.episode_number ?? 0) || compareAirDays(a, b);
