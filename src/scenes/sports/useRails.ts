import { useState } from 'react';
import { sportsListRequest } from '@/account/sportsRequest';
import type { SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { withQuery, type QueryRecord } from '@/utils/encode';
import type { SportsPage } from './sportsPages';

/** The cards of a row. `rows` is undefined unless they have loaded. */
export type Rail = { rows?: SportsRecord[]; isLoading: boolean };

/** Returns the path of a row's request, or "" if the event lacks the data for it. */
const requestPathFor = (path: string, query?: QueryRecord): string =>
  query ? withQuery(path, { ...query, page: 1, limit: 15 }) : '';

/** Loads one row of an event, once the event is known. */
function useRail(event: SportsRecord | undefined, path: string, query?: QueryRecord): Rail {
  const request = event && requestPathFor(path, query);
  const [answer, setAnswer] = useState<{ to?: string; rows?: SportsRecord[] }>({});

  const { state } = useLoad(async (isCurrent) => {
    const list = request ? await sportsListRequest(request, {}) : undefined;
    if (isCurrent()) setAnswer({ to: request, rows: list?.result });
    return true;
  }, request);

  const isLoading = request === undefined || (answer.to !== request && state !== 'missing');
  return { rows: answer.to === request ? answer.rows : undefined, isLoading };
}

/**
 * Loads the rows below a tournament or match. Each page has its own, because other event pages can open on top of it.
 */
export function useRails(page: SportsPage, event: SportsRecord | undefined) {
  const { format, strimzo_id: strimzoId } = event ?? {};
  const sport = format ? { content_type: format } : undefined;
  return {
    highlights: useRail(event, 'sports-highlights', event && page.highlightsOf(event)),
    sameSport: useRail(event, 'other/sport', sport && strimzoId ? { ...sport, strimzoId } : undefined),
    otherSports: useRail(event, 'other', sport),
  };
}
