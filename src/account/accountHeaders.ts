import { authStorage } from '@/api/authStorage';
import { appAuthorization } from '@/api/httpClients';
import { parseClientId } from '@/utils/clientId';
import { getCurrentClientId } from './currentUser';

/** The headers that identify the app and the user in a request. */
export async function getAccountHeaders(clientId = getCurrentClientId()): Promise<Record<string, string>> {
  return {
    'Content-Type': 'application/json',
    client_id: parseClientId(clientId),
    auth: await authStorage.getAuthToken(),
    Authorization: appAuthorization,
  };
}
