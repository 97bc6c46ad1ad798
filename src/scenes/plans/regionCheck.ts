import { getBodyEvenIfRefused, plainRequest } from '@/api/plainRequest';
import { flag, parseFromServer, record, text } from '@/constants/shapes';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { fallbackTo } from '@/utils/caughtErrors';
import { TRY_AGAIN } from '@/utils/flashMessages';
import { randomId } from '@/utils/randomId';

const check = record({ planPurchaseAllowed: flag, message: text });
const answer = record({ ...check.fields, data: check });

/** Returns why the App Store sells no plans in the phone's region, or undefined if it does. */
export async function fetchRegionRefusalMessage(): Promise<string | undefined> {
  const url = `${config.SUBSCRIPTION_API_URL}/api/v2.1/web/plansubscribe/geoLocationCheck?randomId=${randomId()}`;
  const request = plainRequest.get(url, { headers: { Platform: platformName() } });
  const body = parseFromServer(answer, await getBodyEvenIfRefused(request).catch(fallbackTo(undefined)));
  // A refusal has its reason outside `data`.
  const { planPurchaseAllowed, message } = body?.data ?? body ?? {};
  return planPurchaseAllowed ? undefined : message || TRY_AGAIN;
}
