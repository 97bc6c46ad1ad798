import type { PlaybackResponse } from '@/constants/records';
import { slice } from '../slice';

/** What a partner has answered about the match that was looked at last. */
export type MatchPlayback = {
  strimzoId?: string;
  /** Who was asked for. Somebody who has signed in since may watch more. */
  viewer?: string;
  /** Missing when there was none. */
  answer?: PlaybackResponse;
  /** When it came. */
  at?: number;
};

type SportsState = { deepLinkData: MatchPlayback };

export const sportsTournamentDetailsReducer = slice({ deepLinkData: {} } as SportsState, {
  GET_DEEP_LINK_DATA: (_state, deepLinkData: MatchPlayback) => ({ deepLinkData }),
});
