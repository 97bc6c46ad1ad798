import { appAuthorization } from '@/api/httpClients';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { parseBody, emptyIfNotFound, httpRequest } from '@/api/httpRequest';
import { flag, isRecord, record } from '@/constants/shapes';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { setWhatsAppConstent } from '@/store/actions/user';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { randomId } from '@/utils/randomId';

const getCustomerId = (clientId: string) => getUserData(store.getState()).userId || clientId;
const createConsentUrl = (path: string) => `${config.APP_API_URL}${path}?randomId=${randomId()}`;
const createRequestOptions = (customerId: string) => ({
  headers: {
    'Content-Type': 'application/json',
    client_id: customerId,
    Authorization: appAuthorization,
    devicetype: platformName(),
  },
});

const consentResponse = record({ whatsAppNotification: flag });

let lastSave: Promise<unknown> = Promise.resolve();

/**
 * Waits for any save in progress, and returns the user's choice. Undefined means that they have never chosen, and null
 * that the server's response was ambiguous.
 */
async function fetchConsentChoice(clientId = ''): Promise<boolean | null | undefined> {
  await lastSave;
  const response = await emptyIfNotFound(
    httpRequest.get(
      createConsentUrl('v2.1/web/user/whatsappConsentStatus'),
      createRequestOptions(getCustomerId(clientId)),
    ),
  );
  return response.status === AMBIGUOUS_REFUSAL
    ? null
    : parseBody(consentResponse, response).whatsAppNotification;
}

export const fetchWhatsappConsent = async (): Promise<boolean> => (await fetchConsentChoice()) ?? false;

/** If it's unclear whether the user has ever chosen, returns false, so that callers don't overwrite a choice. */
export const checkIfConsentUndecided = (clientId: string): Promise<boolean> =>
  fetchConsentChoice(clientId).then((consent) => consent === undefined, fallbackTo(false));

/** Returns whether the server accepted the choice. */
export function saveWhatsappConsent(clientId: string, isEnabled: boolean): Promise<boolean> {
  const save = postConsent(clientId, isEnabled);
  lastSave = save;
  return save;
}

const SUCCESS_STATUS = /^(succe|ok|done|saved|2\d\d$)/i;

/** A response without a status is treated as a success. */
const isRefusal = (body: unknown): boolean =>
  isRecord(body) && typeof body.status === 'string' && !SUCCESS_STATUS.test(body.status);

async function postConsent(clientId: string, isEnabled: boolean): Promise<boolean> {
  store.dispatch(setWhatsAppConstent(isEnabled));
  const customerId = getCustomerId(clientId);
  try {
    const { data } = await httpRequest.post<unknown>(
      createConsentUrl('v2.1/web/user/whatsappConsent'),
      { whatsAppNotification: isEnabled },
      { ...createRequestOptions(customerId), isContentOptional: true },
    );
    if (isRefusal(data)) return false;
    void httpRequest
      .post(
        createConsentUrl('v2.1/mobile/user/updateUserWhatsappConsentStatus'),
        { customer_id: customerId, attributes: { moe_wa_subscription: isEnabled } },
        createRequestOptions(customerId),
      )
      // Not critical: this only tells the marketing tool, which is updated again with the user's next choice.
      .catch(logIfBug);
    return true;
  } catch (error) {
    logIfBug(error);
    return false;
  }
}
