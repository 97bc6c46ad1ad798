import { appAuthorization } from '@/api/httpClients';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { parseBody, emptyIfNotFound, plainRequest } from '@/api/plainRequest';
import { flag, isRecord, record } from '@/constants/shapes';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { setWhatsAppConstent } from '@/store/actions/user';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { randomId } from '@/utils/randomId';

const userIdOr = (clientId: string) => getUserData(store.getState()).userId || clientId;
const consentUrl = (path: string) => `${config.APP_API_URL}${path}?randomId=${randomId()}`;
const requestOptionsFor = (customer: string) => ({
  headers: {
    'Content-Type': 'application/json',
    client_id: customer,
    Authorization: appAuthorization,
    devicetype: platformName(),
  },
});

const consentStatus = record({ whatsAppNotification: flag });

let lastSave: Promise<unknown> = Promise.resolve();

/**
 * Returns the user's choice, after any save in flight. Undefined if they have never chosen, and null after a
 * `AMBIGUOUS_REFUSAL`, which may also mean a fault.
 */
async function fetchConsent(clientId: string): Promise<boolean | null | undefined> {
  await lastSave;
  const answer = await emptyIfNotFound(
    plainRequest.get(
      consentUrl('v2.1/web/user/whatsappConsentStatus'),
      requestOptionsFor(userIdOr(clientId)),
    ),
  );
  return answer.status === AMBIGUOUS_REFUSAL ? null : parseBody(consentStatus, answer).whatsAppNotification;
}

/** Whether the signed-in user gets alerts on WhatsApp. */
export const fetchWhatsappConsent = async (): Promise<boolean> => (await fetchConsent('')) ?? false;

/** Returns whether the user has never chosen. False if the server can't say, as there may be a choice. */
export const hasNeverChosenConsent = (clientId: string): Promise<boolean> =>
  fetchConsent(clientId).then((consent) => consent === undefined, fallbackTo(false));

/** Saves whether the user wants WhatsApp alerts. Returns whether the server accepted it. */
export function saveWhatsappConsent(clientId: string, isWanted: boolean): Promise<boolean> {
  const save = sendConsent(clientId, isWanted);
  lastSave = save;
  return save;
}

const SUCCESS = /^(succe|ok|done|saved|2\d\d$)/i;

/** An answer without a status counts as a success. */
const isRefusal = (body: unknown): boolean =>
  isRecord(body) && typeof body.status === 'string' && !SUCCESS.test(body.status);

async function sendConsent(clientId: string, isWanted: boolean): Promise<boolean> {
  store.dispatch(setWhatsAppConstent(isWanted));
  const customer = userIdOr(clientId);
  try {
    const { data } = await plainRequest.post<unknown>(
      consentUrl('v2.1/web/user/whatsappConsent'),
      { whatsAppNotification: isWanted },
      { ...requestOptionsFor(customer), anyBody: true },
    );
    if (isRefusal(data)) return false;
    void plainRequest
      .post(
        consentUrl('v2.1/mobile/user/updateUserWhatsappConsentStatus'),
        { customer_id: customer, attributes: { moe_wa_subscription: isWanted } },
        requestOptionsFor(customer),
      )
      // Marketing learns of the next choice.
      .catch(logIfBug);
    return true;
  } catch (error) {
    logIfBug(error);
    return false;
  }
}
