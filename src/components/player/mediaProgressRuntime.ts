import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { plainRequest } from '@/api/plainRequest';
import { viewerId } from '@/account/currentUser';
import type { TitleRecord } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { whenConnected } from '@/platform/whenConnected';
import { noteCaught, otherwise } from '@/utils/caught';

/** How far somebody has watched a title of a partner service. */
export type MediaProgressUpdate = {
  /** Of the title, or of the episode. */
  strimzo_id: string;
  /** The `_id` of the service. */
  provider?: string;
  /** Seconds. */
  progress: number;
  duration?: number;
  is_watching: boolean;
  is_partner_content: true;
  /** False once the end was reached. */
  continue_watching: boolean;
  content_type?: string;
  /** The title, of an episode its series; null for films. Matches leave it out. */
  show_id?: string | null;
};

const underway = new Map<Promise<unknown>, MediaProgressUpdate>();

/** Whoever asks how far somebody has come with a title wants to hear of what they have just watched of it here. */
export const reportsArrived = ({ _id, strimzo_id }: TitleRecord): Promise<unknown> =>
  Promise.all(
    [...underway]
      .filter(([, update]) => update.strimzo_id === strimzo_id || update.show_id === _id)
      .map(([sent]) => sent),
  );

/** By title: calls off a report that still waits for a connection. */
const waiting = new Map<string, () => void>();

/**
 * Tells the server, so that a later visit can resume. Nobody learns whether it arrived. Who has lost the connection
 * while watching still wants to resume there, so the newest report goes out when it is back.
 */
export async function mediaProgressRuntime(update: MediaProgressUpdate): Promise<void> {
  const headers = {
    'Content-Type': 'application/json',
    client_id: viewerId(),
    Authorization: appAuthorization,
    auth: await authStorage.getAuthToken().catch(otherwise('')),
    device_id: deviceInfo.uniqueId(),
  };
  const send = () => {
    const sent: Promise<unknown> = plainRequest
      .put(constUrls.mediaprogress('/progress'), update, { headers })
      .catch(noteCaught)
      .finally(() => underway.delete(sent));
    underway.set(sent, update);
  };
  waiting.get(update.strimzo_id)?.();
  waiting.set(update.strimzo_id, whenConnected(send));
}
