import type { TitleRecord } from '@/constants/records';
import { formatCount } from '@/utils/values';

/** "2 Hr 15 Min", or "" if the running time is unknown. */
export function durationText(minutes?: number | null): string {
  const whole = Math.round(minutes ?? 0);
  const hours = Math.floor(whole / 60);
  const rest = whole % 60;
  return [hours > 0 && `${hours} Hr`, rest > 0 && `${rest} Min`].filter(Boolean).join(' ');
}

/** "3 Seasons" and "24 Episode". Empty if the episodes are unknown. */
export function seasonTexts(episodes: TitleRecord['episodes']): [] | [seasons: string, episodes: string] {
  if (!episodes?.length) return [];
  const seasons = new Set(episodes.map(({ season_number }) => season_number)).size;
  return [formatCount(seasons, 'Season'), `${episodes.length} Episode`];
}

/** Our own rating, such as "8.4" or "8". */
export const ratingText = (rating?: number | null): string =>
  Number(rating) ? String(Math.round(Number(rating) * 10) / 10) : '';

export const certificationText = (title: TitleRecord): string =>
  (title.certifications ?? [])
    .map(({ certification }) => certification)
    .filter(Boolean)
    .join(', ');
