import { viewerId } from '@/account/currentUser';
import type { PlaybackResponse, TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type { PlaybackRequest } from '@/store/requests/titleRequests';
import { store } from '@/store/store';

/** Whoever has bought a plan without an account owns it, and can play nothing before they sign in. */
export const wantsSignIn = ({ status, message }: PlaybackResponse = {}): boolean =>
  status === 406 && message === 'Content not allowed for non logged in user';

/** What a partner is asked for a stream or link with. */
export function playbackRequest(
  activeProvider: WhereToWatchEntry,
  { strimzo_id = '', content_type = '' }: TitleRecord,
): PlaybackRequest {
  const { userCurrentCountry } = store.getState().userCurrentCountryReducer;
  return {
    activeProvider,
    strimzoId: strimzo_id,
    contentType: content_type,
    clientId: viewerId(),
    country: (userCurrentCountry && userCurrentCountry.country) || '',
  };
}
