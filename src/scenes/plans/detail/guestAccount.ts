import { parseBody, plainRequest } from '@/api/plainRequest';
import type { GuestAccount } from '@/constants/pageParams';
import { record, text } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { logIfBug } from '@/utils/caughtErrors';

const guestAnswer = record({ data: record({ clientId: text, name: text, email: text }, 'clientId') });

/** Returns the account that the server keeps for this phone, for a plan bought without a sign-in. */
export async function dummyUserData(): Promise<GuestAccount | 'Error'> {
  try {
    const answer = await plainRequest.post(`${config.APP_API_URL}v2.1/mobile/user/quill-dummy-login`, {
      device_id: deviceInfo.uniqueId(),
      client_id: '',
    });
    return parseBody(guestAnswer, answer).data ?? 'Error';
  } catch (error) {
    logIfBug(error);
    return 'Error';
  }
}
