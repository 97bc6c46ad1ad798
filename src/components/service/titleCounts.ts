import type { ProviderRecord } from '@/constants/records';

/** Returns how many films a service has, including short films and documentaries. Undefined if unknown. */
export function getFilmCount(service: ProviderRecord): number | undefined {
  if (service.total_movies !== undefined) return service.total_movies;
  if (service.total_movies_published === undefined) return undefined;
  const { total_short_films_published = 0, total_documentaries_published = 0 } = service;
  return service.total_movies_published + total_short_films_published + total_documentaries_published;
}

export const getSeriesCount = (service: ProviderRecord): number | undefined =>
  service.total_shows ?? service.total_shows_published;
