import { useMemo } from 'react';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { plainRequest } from '@/api/plainRequest';
import { currentClientId } from '@/account/currentUser';
import { deviceInfo } from '@/platform/deviceInfo';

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
  /** The series of an episode, null for all others. Matches leave it out. */
  show_id?: string | null;
};

/** Tells the server, so that a later visit can resume. Nobody learns whether it arrived. */
export async function mediaProgressRuntime(update: MediaProgressUpdate): Promise<void> {
  try {
    const headers = {
      'Content-Type': 'application/json',
      client_id: currentClientId(),
      Authorization: appAuthorization,
      auth: await authStorage.getAuthToken(),
      device_id: deviceInfo.uniqueId(),
    };
    await plainRequest.put(constUrls.mediaprogress('/progress'), update, { headers });
  } catch {
    // Watching goes on either way.
  }
}

export const useMediaProgress = () => useMemo(() => ({ mediaProgressRuntime }), []);
