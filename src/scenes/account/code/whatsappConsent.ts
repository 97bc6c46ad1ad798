import { appAuthorization } from '@/api/httpClients';
import { PLAIN_NO } from '@/api/meantStatus';
import { bodyInShape, orNone, plainRequest } from '@/api/plainRequest';
import { flag, isRecord, record } from '@/constants/shapes';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { setWhatsAppConstent } from '@/store/actions/user';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { noteCaught, otherwise } from '@/utils/caught';
import { randomId } from '@/utils/randomId';

const customerOr = (clientId: string) => getUserData(store.getState()).userId || clientId;
const address = (path: string) => `${config.APP_API_URL}${path}?randomId=${randomId()}`;
const optionsFor = (customer: string) => ({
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
 * `PLAIN_NO`, which may also mean a fault.
 */
async function knownConsent(clientId: string): Promise<boolean | null | undefined> {
  await lastSave;
  const answer = await orNone(
    plainRequest.get(address('v2.1/web/user/whatsappConsentStatus'), optionsFor(customerOr(clientId))),
  );
  return answer.status === PLAIN_NO ? null : bodyInShape(consentStatus, answer).whatsAppNotification;
}

/** Whether the signed-in user gets alerts on WhatsApp. */
export const whatsappConsent = async (): Promise<boolean> => (await knownConsent('')) ?? false;

/** Returns whether the user has never chosen. False if the server can't say, as there may be a choice. */
export const isConsentOpen = (clientId: string): Promise<boolean> =>
  knownConsent(clientId).then((consent) => consent === undefined, otherwise(false));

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
  const customer = customerOr(clientId);
  try {
    const { data } = await plainRequest.post<unknown>(
      address('v2.1/web/user/whatsappConsent'),
      { whatsAppNotification: isWanted },
      { ...optionsFor(customer), anyBody: true },
    );
    if (isRefusal(data)) return false;
    void plainRequest
      .post(
        address('v2.1/mobile/user/updateUserWhatsappConsentStatus'),
        { customer_id: customer, attributes: { moe_wa_subscription: isWanted } },
        optionsFor(customer),
      )
      // Marketing learns of the next choice.
      .catch(noteCaught);
    return true;
  } catch (error) {
    noteCaught(error);
    return false;
  }
}
