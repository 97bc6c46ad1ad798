import { useState } from 'react';
import { fetchSportsList } from '@/account/sportsRequest';
import type { SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { withQuery, type QueryRecord } from '@/utils/encode';
import type { SportsPage } from './sportsPages';

/** A row of cards. `cards` is undefined unless they have loaded. */
export type Rail = { cards?: SportsRecord[]; isLoading: boolean };

/** Returns the path and query of a row's request, or "" if the event lacks the data for it. */
const getRequestPath = (endpoint: string, query?: QueryRecord): string =>
  query ? withQuery(endpoint, { ...query, page: 1, limit: 15 }) : '';

/** Loads one row after its event has loaded. */
function useRail(event: SportsRecord | undefined, endpoint: string, query?: QueryRecord): Rail {
  const path = event && getRequestPath(endpoint, query);
  const [loadResult, setLoaded] = useState<{ path?: string; cards?: SportsRecord[] }>({});

  const { state } = useLoad(async (isCurrent) => {
    const response = path ? await fetchSportsList(path, {}) : undefined;
    if (isCurrent()) setLoaded({ path, cards: response?.result });
    return true;
  }, path);

  const isLoading = path === undefined || (loadResult.path !== path && state !== 'failed');
  return { cards: loadResult.path === path ? loadResult.cards : undefined, isLoading };
}

/**
 * Loads the rows below a tournament or match. Each page holds its own rows, because other event pages can open on top
 * of it.
 */
export function useRails(page: SportsPage, event: SportsRecord | undefined) {
  const { format, strimzo_id: strimzoId } = event ?? {};
  const sport = format ? { content_type: format } : undefined;
  return {
    highlights: useRail(event, 'sports-highlights', event && page.getHighlightsQuery(event)),
    sameSport: useRail(event, 'other/sport', sport && strimzoId ? { ...sport, strimzoId } : undefined),
    otherSports: useRail(event, 'other', sport),
  };
}
