import { getCurrentClientId } from '@/account/currentUser';
import { API_APP_VERSION } from '@/api/appConfig';
import { constUrls } from '@/api/constUrls';
import { getBodyOrThrow, httpRequest } from '@/api/httpRequest';
import { getRowFilters, partnerWidgetsResponse, type PartnerWidgetEntry } from '@/constants/premiumWidgets';
import { rankingResponse, type RankingResponse } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { RANKING_PAGE_SIZE } from '@/scenes/premium/rankingRequest';

const getHeaders = () => ({
  'Content-Type': 'application/json',
  client_id: getCurrentClientId(),
  appVersion: API_APP_VERSION,
});

/** Fetches the widgets of a partner's page. Rejects if that fails. */
export async function loadPartnerWidgets(partnerKey?: string): Promise<PartnerWidgetEntry[]> {
  const params = { platform: platformName(), menu: partnerKey };
  const request = httpRequest.get(constUrls.providerwidget, {
    headers: getHeaders(),
    params,
  });
  return (await getBodyOrThrow(partnerWidgetsResponse, request)).result?.[0]?.active ?? [];
}

function fetchPartnerRanking(params: object, extraHeaders: object = {}): Promise<RankingResponse> {
  const request = httpRequest.get(constUrls.providerwidgetranking, {
    headers: { ...getHeaders(), ...extraHeaders },
    params: { platform: platformName(), ...params },
  });
  return getBodyOrThrow(rankingResponse, request);
}

const getWidgetParams = ({ section, title, template_name, pin_it }: PartnerWidgetEntry) => ({
  section,
  title,
  template_name,
  pin_it,
});

/** Fetches the slides at the top of a partner's page. Unlike in rows, page numbers start at 0. */
export const fetchPartnerSlides = (partnerKey: string | undefined, widget: PartnerWidgetEntry) =>
  fetchPartnerRanking({
    module_name: partnerKey,
    limit: widget.template_name === 'ott_banner' ? 30 : RANKING_PAGE_SIZE,
    page: 0,
    ...getWidgetParams(widget),
  });

/** Fetches one page of the entries in a widget's row. Page numbers start at 1. */
export const fetchPartnerEntries = (partnerKey: string | undefined, widget: PartnerWidgetEntry, page = 1) =>
  fetchPartnerRanking(
    {
      module_name: partnerKey,
      limit: RANKING_PAGE_SIZE,
      page,
      ...getWidgetParams(widget),
      ...getRowFilters(widget),
    },
    { device_id: deviceInfo.uniqueId() },
  );
