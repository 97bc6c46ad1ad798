import { userPlanInfo } from '@/account/plans/ownPlans';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import type { GuestAccount } from '@/constants/pageParams';
import type { UserSubscription } from '@/constants/records';
import { record, text } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';

const guestAnswer = record({ data: record({ clientId: text, name: text, email: text }, 'clientId') });

/** The account that the server keeps for this phone, for a plan bought without a sign-in. */
export async function dummyUserData(): Promise<GuestAccount | 'Error'> {
  try {
    const answer = await plainRequest.post(`${config.APP_API_URL}v2.1/mobile/user/quill-dummy-login`, {
      device_id: deviceInfo.uniqueId(),
      client_id: '',
    });
    return bodyInShape(guestAnswer, answer).data ?? 'Error';
  } catch {
    return 'Error';
  }
}

/** What was bought on this phone before; nothing when the server cannot be asked. */
export const plansOfGuest = ({ clientId = '' }: GuestAccount): Promise<UserSubscription[] | undefined> =>
  userPlanInfo(clientId).then(
    ({ data }) => data.plans ?? [],
    () => undefined,
  );
