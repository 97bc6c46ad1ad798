import type { EpisodeRecord } from '@/constants/records';

/** By day; the rest of the text differs between services. Episodes without a date keep their place. */
const airDay = ({ air_date = '' }: EpisodeRecord) => air_date.slice(0, 10);
export const byAirDay = (a: EpisodeRecord, b: EpisodeRecord): number =>
  airDay(a) && airDay(b) ? airDay(a).localeCompare(airDay(b)) : 0;

/** Within a season. The episodes of a daily show have no numbers, but a day. */
export const byNumber = (a: EpisodeRecord, b: EpisodeRecord): number =>
  (a.episode_number ?? 0) - (b.episode_number ?? 0) || byAirDay(a, b);
