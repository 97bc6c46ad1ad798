import { parseBody, httpRequest } from '@/api/httpRequest';
import type { GuestAccount } from '@/constants/pageParams';
import { record, text } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { logIfBug } from '@/utils/caughtErrors';

const guestAccountResponse = record({
  data: record({ clientId: text, name: text, email: text }, 'clientId'),
});

/** Fetches this phone's guest account, which lets users buy a plan without signing in. */
export async function dummyUserData(): Promise<GuestAccount | 'Error'> {
  try {
    const response = await httpRequest.post(`${config.APP_API_URL}v2.1/mobile/user/quill-dummy-login`, {
      device_id: deviceInfo.uniqueId(),
      client_id: '',
    });
    return parseBody(guestAccountResponse, response).data ?? 'Error';
  } catch (error) {
    logIfBug(error);
    return 'Error';
  }
}
