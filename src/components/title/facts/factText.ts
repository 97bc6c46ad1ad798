import type { TitleRecord } from '@/constants/records';
import { formatCount } from '@/utils/values';

/** "2 Hr 15 Min", or "" if the runtime is unknown. */
export function formatRuntime(minutes?: number | null): string {
  const totalMinutes = Math.round(minutes ?? 0);
  const hours = Math.floor(totalMinutes / 60);
  const remainingMinutes = totalMinutes % 60;
  return [hours > 0 && `${hours} Hr`, remainingMinutes > 0 && `${remainingMinutes} Min`]
    .filter(Boolean)
    .join(' ');
}

/** "3 Seasons" and "24 Episode": only seasons have a plural. Empty if the episodes are unknown. */
export function formatEpisodeCounts(
  episodes: TitleRecord['episodes'],
): [] | [seasons: string, episodes: string] {
  if (!episodes?.length) return [];
  const seasons = new Set(episodes.map(({ season_number }) => season_number)).size;
  return [formatCount(seasons, 'Season'), `${episodes.length} Episode`];
}

/** Our own rating, such as "8.4" or "8", or "" if there is none. */
export const formatRating = (rating?: number | null): string =>
  Number(rating) ? String(Math.round(Number(rating) * 10) / 10) : '';

export const formatCertifications = (title: TitleRecord): string =>
  (title.certifications ?? [])
    .map(({ certification }) => certification)
    .filter(Boolean)
    .join(', ');
