import { accountHeaders } from '@/account/accountHeaders';
import { pageInShape, plainRequest } from '@/api/plainRequest';
import { filtersOf, type PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { rankingResponse, type RankingResponse } from '@/constants/records';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { withQuery } from '@/utils/encode';
import { randomId } from '@/utils/randomId';

export const PAGE_LENGTH = 15;

const keptEmpty = (query: object) =>
  Object.fromEntries(Object.entries(query).map(([name, value]) => [name, value ?? '']));

/** Where the rows of a widget come from. The server expects every key, also of what the widget does not have. */
export function rankingAddress(widget: PremiumWidgetEntry, page: number, limit = PAGE_LENGTH): string {
  const path = widget.end_point?.trim().toLowerCase().replace(/^\//, '') || 'v2.1/mobile/ranking';
  const { section, pin_it, title, template_name } = widget;
  const query = {
    ...{
      module_name: 'Subscription',
      platform: platformName(),
      limit,
      section,
      pin_it,
      title,
      template_name,
    },
    ...{ page, ...filtersOf(widget), randomId: randomId() },
  };
  return withQuery(`${config.APP_API_URL}${path}/`, keptEmpty(query));
}

/** One page of a ranking. Rejects when it cannot be had. */
export async function loadRanking(
  address: string,
  headers: Record<string, string> = {},
): Promise<RankingResponse> {
  const request = plainRequest.get(address, { headers: { ...(await accountHeaders()), ...headers } });
  return pageInShape(rankingResponse, request);
}
