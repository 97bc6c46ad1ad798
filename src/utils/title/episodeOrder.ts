import type { EpisodeRecord } from '@/constants/records';

const getAirDay = ({ air_date = '' }: EpisodeRecord) => air_date.slice(0, 10);

/** Compares only the day, because the time varies by service. Episodes without a date count as equal to any other. */
export const compareAirDays = (a: EpisodeRecord, b: EpisodeRecord): number =>
  getAirDay(a) && getAirDay(b) ? getAirDay(a).localeCompare(getAirDay(b)) : 0;

/** For episodes of the same season. Daily shows have dates instead of episode numbers. */
export const compareEpisodeNumbers = (a: EpisodeRecord, b: EpisodeRecord): number =>
  (a.episode_number ?? 0) - (b.episode_number ?? 0) || compareAirDays(a, b);
