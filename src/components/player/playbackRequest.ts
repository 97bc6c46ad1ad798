import { viewerId } from '@/account/currentUser';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type { PlaybackRequest } from '@/store/requests/titleRequests';
import { store } from '@/store/store';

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
