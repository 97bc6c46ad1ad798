import type { NamedRecord, RankingResponse, TitleRecord } from '@/constants/records';
import { NO_IMAGE, UNLOADABLE_IMAGE } from '../imageUrls';

type Title = TitleRecord | null | undefined;

/** The ID of a title in page parameters and requests. */
export const getTitleId = (title: Title): string | undefined => title?.id || title?._id;

const getGenres = (title: Title): NamedRecord[] => title?.genres ?? [];
export const getFirstGenre = (title: Title): string => getGenres(title)[0]?.name ?? '';
export const getAllGenresNames = (title: Title) => getGenres(title).map(({ name }) => name);

export const getPrimaryLanguage = (title: Title): string | undefined =>
  title?.primary_language ? title.primary_language.name : '';

/**
 * The first poster or, with `wantsBackdrop`, the first backdrop. For titles without posters, returns `NO_IMAGE`, even
 * if they have a backdrop.
 */
export function getPosterURL(title: Title, wantsBackdrop = false): string {
  const posters = title?.posters;
  if (!posters || posters.length === 0) return NO_IMAGE;
  if (wantsBackdrop) return title.backdrops?.[0]?.url ?? NO_IMAGE;
  return posters[0] ?? UNLOADABLE_IMAGE;
}

/** How well the title matches the user's taste, for analytics events: "88", or "" if unknown. */
export const formatMatchScore = (matchScore?: number | null): string =>
  matchScore ? String(Math.round(matchScore)) : '';

/** The runtime in hours and minutes, such as "02:15", or "" if unknown. */
export function formatRunTime(title: Title): string {
  const time = title?.runTime?.slice(0, 5) ?? '';
  return time === '00:00' ? '' : time;
}

/** "movie", "short film" ... */
export const formatContentType = (title: Title): string => title?.content_type?.replaceAll('_', ' ') ?? '';

export const getTitlesInServerOrder = ({ rank }: RankingResponse): TitleRecord[] =>
  (rank ?? []).map(({ show, movie, sport }) => show ?? movie ?? sport).filter((title) => title != null);

/** Whether this is a tournament. Matches name the tournament that they belong to. */
export const isTournament = ({
  tournament,
  tournament_name,
}: Pick<TitleRecord, 'tournament' | 'tournament_name'>): boolean => !tournament?._id && !tournament_name;
