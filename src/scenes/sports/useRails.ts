import { useState } from 'react';
import { sportsListRequest } from '@/account/sportsRequest';
import type { SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { withQuery, type QueryRecord } from '@/utils/encode';
import type { SportsPage } from './sportsPages';

/** Cards of a row; `rows` are missing when they could not be had. */
export type Rail = { rows?: SportsRecord[]; isLoading: boolean };

/** What the row asks for; "" when the event does not say enough. */
const requestFor = (path: string, query?: QueryRecord): string =>
  query ? withQuery(path, { ...query, page: 1, limit: 15 }) : '';

/** One row of an event. It loads when the event is known. */
function useRail(event: SportsRecord | undefined, path: string, query?: QueryRecord): Rail {
  const request = event && requestFor(path, query);
  const [answer, setAnswer] = useState<{ to?: string; rows?: SportsRecord[] }>({});

  const { state } = useLoad(async (isCurrent) => {
    const list = request ? await sportsListRequest(request, {}) : undefined;
    if (isCurrent()) setAnswer({ to: request, rows: list?.result });
    return true;
  }, request);

  const isLoading = request === undefined || (answer.to !== request && state !== 'missing');
  return { rows: answer.to === request ? answer.rows : undefined, isLoading };
}

/** The rows of other events under a tournament or match. Each page keeps its own, since others can lie over it. */
export function useRails(page: SportsPage, event: SportsRecord | undefined) {
  const { format, strimzo_id: strimzoId } = event ?? {};
  const sport = format ? { content_type: format } : undefined;
  return {
    highlights: useRail(event, 'sports-highlights', event && page.highlightsOf(event)),
    sameSport: useRail(event, 'other/sport', sport && strimzoId ? { ...sport, strimzoId } : undefined),
    otherSports: useRail(event, 'other', sport),
  };
}
