import { getPlaybackUserId } from '@/account/currentUser';
import type { PlaybackResponse, TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type { PlaybackRequest } from '@/store/requests/titleRequests';
import { store } from '@/store/store';

/** Whether the server refuses playback until the user signs in. Even guests who have bought a plan must do so. */
export const requiresSignIn = ({ status, message }: PlaybackResponse = {}): boolean =>
  status === 406 && message === 'Content not allowed for non logged in user';

/** Returns the parameters for requesting a stream or link from a partner. */
export function createPlaybackRequest(
  watchOption: WhereToWatchEntry,
  { strimzo_id = '', content_type = '' }: TitleRecord,
): PlaybackRequest {
  const { userCurrentCountry } = store.getState().userCurrentCountryReducer;
  return {
    activeProvider: watchOption,
    strimzoId: strimzo_id,
    contentType: content_type,
    clientId: getPlaybackUserId(),
    country: (userCurrentCountry && userCurrentCountry.country) || '',
  };
}
