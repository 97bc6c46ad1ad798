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

/** Returns the URL of a widget's rows. The server expects every parameter, even those the widget lacks. */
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

/** Loads one page of a ranking. Rejects if that fails. */
export async function loadRanking(
  address: string,
  headers: Record<string, string> = {},
): Promise<RankingResponse> {
  const request = plainRequest.get(address, { headers: { ...(await accountHeaders()), ...headers } });
  return pageInShape(rankingResponse, request);
}
