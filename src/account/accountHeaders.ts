import { authStorage } from '@/api/authStorage';
import { appAuthorization } from '@/api/httpClients';
import { parseClientId } from '@/utils/clientId';
import { getCurrentClientId } from './currentUser';

export async function getAccountHeaders(clientId = getCurrentClientId()): Promise<Record<string, string>> {
  return {
    'Content-Type': 'application/json',
    client_id: parseClientId(clientId),
    auth: await authStorage.getAuthToken(),
    Authorization: appAuthorization,
  };
}
