import { currentClientId } from '@/account/currentUser';
import { API_APP_VERSION } from '@/api/appConfig';
import { constUrls } from '@/api/constUrls';
import { pageInShape, plainRequest } from '@/api/plainRequest';
import { filtersOf, partnerWidgetList, type PartnerWidgetEntry } from '@/constants/premiumWidgets';
import { rankingResponse, type RankingResponse } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { PAGE_LENGTH } from '@/scenes/premium/rankingRequest';

const headers = () => ({
  'Content-Type': 'application/json',
  client_id: currentClientId(),
  appVersion: API_APP_VERSION,
});

/** The widgets on the page of a service, which the server knows by its key. Rejects when they cannot be had. */
export async function loadPartnerWidgets(partnerKey?: string): Promise<PartnerWidgetEntry[]> {
  const params = { platform: platformName(), menu: partnerKey };
  const request = plainRequest.get(constUrls.providerwidget, {
    headers: headers(),
    params,
  });
  return (await pageInShape(partnerWidgetList, request)).result?.[0]?.active ?? [];
}

function ask(params: object, more: object = {}): Promise<RankingResponse> {
  const request = plainRequest.get(constUrls.providerwidgetranking, {
    headers: { ...headers(), ...more },
    params: { platform: platformName(), ...params },
  });
  return pageInShape(rankingResponse, request);
}

const about = ({ section, title, template_name, pin_it }: PartnerWidgetEntry) => ({
  ...{ section, title, template_name, pin_it },
});

/** The slides at the top of the page. */
export const loadPartnerSlides = (partnerKey: string | undefined, widget: PartnerWidgetEntry) =>
  ask({
    module_name: partnerKey,
    limit: widget.template_name === 'ott_banner' ? 30 : PAGE_LENGTH,
    page: 0,
    ...about(widget),
  });

/** One page of the rows of a widget; the first is 1. */
export const loadPartnerRows = (partnerKey: string | undefined, widget: PartnerWidgetEntry, page: number) =>
  ask(
    { module_name: partnerKey, limit: PAGE_LENGTH, page, ...about(widget), ...filtersOf(widget) },
    { device_id: deviceInfo.uniqueId() },
  );
