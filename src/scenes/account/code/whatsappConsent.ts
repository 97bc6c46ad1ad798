import { appAuthorization, REQUEST_TIMEOUT } from '@/api/httpClients';
import { plainRequest } from '@/api/plainRequest';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { setWhatsAppConstent } from '@/store/actions/user';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { randomId } from '@/utils/randomId';

/** Keeps whether the user wants alerts on WhatsApp, and tells the servers. Nothing waits for them. */
export async function saveWhatsappConsent(clientId: string, isWanted: boolean): Promise<void> {
  store.dispatch(setWhatsAppConstent(isWanted));
  const customer = getUserData(store.getState()).userId || clientId;
  const tell = (path: string, body: object) =>
    plainRequest.post(`${config.APP_API_URL}${path}?randomId=${randomId()}`, body, {
      headers: {
        'Content-Type': 'application/json',
        client_id: customer,
        Authorization: appAuthorization,
        devicetype: platformName(),
      },
      timeout: REQUEST_TIMEOUT,
    });
  try {
    await tell('v2.1/web/user/whatsappConsent', { whatsAppNotification: isWanted });
    await tell('v2.1/mobile/user/updateUserWhatsappConsentStatus', {
      customer_id: customer,
      attributes: { moe_wa_subscription: isWanted },
    });
  } catch {
    // The next choice is told anew.
  }
}
