import type { TitleRecord } from '@/constants/records';
import type { ProgressReport } from '../playerTypes';
import type { PlayerState } from './playerState';

export type PlayerContext = {
  isSignedIn: boolean;
  isMovie: boolean;
  isLastEpisode: boolean;
  trailerAutoPlay: boolean;
  isOffline: boolean;
  /** In milliseconds. */
  now: number;
  /** Whether the host can request the stream from the partner again. */
  canRenewStream: boolean;
};

export type PlayerEffect =
  | { do: 'seek'; position: number; tolerance: number }
  | ({ do: 'reportProgress' } & ProgressReport)
  /** With `canKeepTvPosition`, a TV that is already playing this video keeps its own position. */
  | { do: 'playOnTv'; position: number; canKeepTvPosition?: true }
  | { do: 'resumeOnTv' }
  /** `message` describes the interruption. If there is no new stream, the error report includes it. */
  | { do: 'renewStream'; message?: string }
  | { do: 'reportFailureToServer'; message?: string }
  | { do: 'reportFailureToAnalytics' }
  | { do: 'reportFailureToHost' }
  | { do: 'reportWatchTime'; position: number; isLeaving: boolean }
  | { do: 'pickLanguage' }
  | { do: 'playNextEpisode' }
  | { do: 'playSuggestion'; title: TitleRecord }
  | { do: 'leaveFullScreen' };

export type Outcome = [state: PlayerState, ...effects: PlayerEffect[]];

/** One function for each event. It gets the event and the context as one object, and picks what it needs. */
export type EventHandlers<Event extends { type: string }> = {
  [Type in Event['type']]: (
    state: PlayerState,
    event: Extract<Event, { type: Type }> & PlayerContext,
  ) => Outcome;
};
