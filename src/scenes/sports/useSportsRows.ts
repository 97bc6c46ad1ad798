import { useState } from 'react';
import { fetchSportsList } from '@/account/sportsRequest';
import type { SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { withQuery, type QueryParams } from '@/utils/buildUrl';
import type { SportsPage } from './sportsPages';

/** `entries` is undefined while they load, if the request fails, and if the record lacks the data for the request. */
export type RowState = { entries?: SportsRecord[]; isLoading: boolean };

/** Returns the path and query of a row's request, or "" if the record lacks the data for it. */
const getRequestPath = (endpoint: string, query?: QueryParams): string =>
  query ? withQuery(endpoint, { ...query, page: 1, limit: 15 }) : '';

function useSportsRow(record: SportsRecord | undefined, endpoint: string, query?: QueryParams): RowState {
  const path = record && getRequestPath(endpoint, query);
  const [loadResult, setLoadResult] = useState<{ path?: string; entries?: SportsRecord[] }>({});

  const { status } = useLoad(async (isCurrent) => {
    const response = path ? await fetchSportsList(path, {}) : undefined;
    if (isCurrent()) setLoadResult({ path, entries: response?.result });
    return true;
  }, path);

  const isLoading = path === undefined || (loadResult.path !== path && status !== 'failed');
  return { entries: loadResult.path === path ? loadResult.entries : undefined, isLoading };
}

/** The rows aren't kept in the store, because another match or tournament may open on top, and would replace them. */
export function useSportsRows(page: SportsPage, record: SportsRecord | undefined) {
  const { format, strimzo_id: strimzoId } = record ?? {};
  const sportQuery = format ? { content_type: format } : undefined;
  return {
    highlights: useSportsRow(record, 'sports-highlights', record && page.getHighlightsQuery(record)),
    sameSport: useSportsRow(
      record,
      'other/sport',
      sportQuery && strimzoId ? { ...sportQuery, strimzoId } : undefined,
    ),
    otherSports: useSportsRow(record, 'other', sportQuery),
  };
}
