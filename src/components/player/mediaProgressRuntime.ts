import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { httpRequest } from '@/api/httpRequest';
import { getPlaybackUserId } from '@/account/currentUser';
import type { TitleRecord } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { whenConnected } from '@/platform/whenConnected';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';

/** The user's progress in a title on a partner service. */
export type MediaProgressUpdate = {
  /** Identifies the title, or the episode of a series. */
  strimzo_id: string;
  /** The `_id` of the service. */
  provider?: string;
  /** In seconds, like `duration`. */
  progress: number;
  duration?: number;
  is_watching: boolean;
  is_partner_content: true;
  /** False once the user has reached the end. */
  continue_watching: boolean;
  content_type?: string;
  /** The `_id` of the series, documentary or short film. Null for films, undefined for matches. */
  show_id?: string | null;
};

const reportsInFlight = new Map<Promise<unknown>, MediaProgressUpdate>();

/** Waits for this title's progress reports that are in flight, so that the server's next response includes them. */
export const waitForProgressReports = ({ _id, strimzo_id }: TitleRecord): Promise<unknown> =>
  Promise.all(
    [...reportsInFlight]
      .filter(([, update]) => update.strimzo_id === strimzo_id || update.show_id === _id)
      .map(([request]) => request),
  );

/** Keyed by `strimzo_id`. Each function cancels a video's last report if it's still waiting for a connection. */
const cancelFunctions = new Map<string, () => void>();

/**
 * Reports progress to the server, so that the user can resume the video later. Failed reports aren't sent again. While
 * the phone is offline, the last report about each video waits for a connection.
 */
export async function mediaProgressRuntime(update: MediaProgressUpdate): Promise<void> {
  const headers = {
    'Content-Type': 'application/json',
    client_id: getPlaybackUserId(),
    Authorization: appAuthorization,
    auth: await authStorage.getAuthToken().catch(fallbackTo('')),
    device_id: deviceInfo.uniqueId(),
  };
  const send = () => {
    const request: Promise<unknown> = httpRequest
      .put(constUrls.mediaprogress('/progress'), update, { headers })
      .catch(logIfBug)
      .finally(() => reportsInFlight.delete(request));
    reportsInFlight.set(request, update);
  };
  cancelFunctions.get(update.strimzo_id)?.();
  cancelFunctions.set(update.strimzo_id, whenConnected(send));
}
