import { getBodyEvenIfFailed, httpRequest } from '@/api/httpRequest';
import { flag, parseFromServer, record, text } from '@/constants/shapes';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { fallbackTo } from '@/utils/caughtErrors';
import { TRY_AGAIN } from '@/utils/flashMessages';
import { randomId } from '@/utils/randomId';

const regionCheck = record({ planPurchaseAllowed: flag, message: text });
const regionCheckResponse = record({ ...regionCheck.fields, data: regionCheck });

/** Returns a message if iPhone users can't buy plans in their region, or if the check fails. */
export async function fetchGeoBlockMessage(): Promise<string | undefined> {
  const url = `${config.SUBSCRIPTION_API_URL}/api/v2.1/web/plansubscribe/geoLocationCheck?randomId=${randomId()}`;
  const request = httpRequest.get(url, { headers: { Platform: platformName() } });
  const body = parseFromServer(
    regionCheckResponse,
    await getBodyEvenIfFailed(request).catch(fallbackTo(undefined)),
  );
  // A refusal has these fields outside `data`.
  const { planPurchaseAllowed, message } = body?.data ?? body ?? {};
  return planPurchaseAllowed ? undefined : message || TRY_AGAIN;
}
