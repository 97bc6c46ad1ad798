import { getAccountHeaders } from '@/account/accountHeaders';
import { getBodyOrThrow, httpRequest } from '@/api/httpRequest';
import { getRowFilters, type PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { rankingResponse, type RankingResponse } from '@/constants/records';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { withQuery } from '@/utils/buildUrl';
import { randomId } from '@/utils/randomId';

export const RANKING_PAGE_SIZE = 15;

const fillMissingValues = (query: object) =>
  Object.fromEntries(Object.entries(query).map(([name, value]) => [name, value ?? '']));

/** Returns the URL of a widget's entries. The server expects every parameter, even if it's empty. */
export function getRankingUrl(
  widget: PremiumWidgetEntry,
  { page = 1, limit = RANKING_PAGE_SIZE } = {},
): string {
  const path = widget.end_point?.trim().toLowerCase().replace(/^\//, '') || 'v2.1/mobile/ranking';
  const { section, pin_it, title, template_name } = widget;
  const query = {
    module_name: 'Subscription',
    platform: platformName(),
    limit,
    section,
    pin_it,
    title,
    template_name,
    page,
    ...getRowFilters(widget),
    randomId: randomId(),
  };
  return withQuery(`${config.APP_API_URL}${path}/`, fillMissingValues(query));
}

/** Fetches one page of a widget's entries. Rejects if that fails. */
export async function fetchRanking(
  url: string,
  headers: Record<string, string> = {},
): Promise<RankingResponse> {
  const request = httpRequest.get(url, { headers: { ...(await getAccountHeaders()), ...headers } });
  return getBodyOrThrow(rankingResponse, request);
}
