import type { EventHandlers, Outcome, PlayerContext } from './eventHandlers';
import { restartTimer, stoppedTimer, withChanges, type PlayerState } from './playerState';
import { reportEveryMinute, reportProgress } from './progressReports';
import { isStillSeeking, SEEK_TOLERANCE } from './seeking';

export type PlayingEvent =
  // From the host
  | { type: 'playPauseRequested'; paused: boolean }
  // From the user
  | { type: 'playPressed' }
  | { type: 'replayPressed' }
  | { type: 'languagePressed' }
  // From the video
  | { type: 'progressed'; position: number; playableDuration: number }
  | { type: 'buffering'; isBuffering: boolean };

/** Plays and pauses the video, and follows its progress. */
export const playingHandlers: EventHandlers<PlayingEvent> = {
  playPauseRequested: (state, { paused }) =>
    setPaused(state, paused || state.status.ended, restartTimer(state)),

  playPressed: (state, context) => playOrPause(state, context, { paused: !state.status.paused }),

  replayPressed: replay,

  // Pause the video while the user chooses a language.
  languagePressed(state, context) {
    const [next, ...effects] = playOrPause(state, context, { paused: true });
    return [next, { do: 'pickLanguage' }, ...effects];
  },

  progressed(state, { position, playableDuration, ...context }) {
    const { status } = state;
    // If there is no duration yet, this progress still belongs to the previous episode.
    if (status.scrubbing || !status.duration || isStillSeeking(state, position)) return [state];
    const loading = status.loading && position === status.currentTime;
    // Don't report a paused video, because a TV may be further ahead. The end has its own report.
    const shouldReport = !status.paused && position < status.duration;
    return [
      withChanges(state, { status: { currentTime: position, playableDuration, loading, seeking: false } }),
      ...(shouldReport ? reportEveryMinute(state, context, position) : []),
    ];
  },

  buffering(state, { isBuffering }) {
    const { status } = state;
    // After a seek to the end, Android reports buffering although there is nothing left to load.
    const loading = isBuffering && !status.ended;
    if (!state.isFullScreen || !status.duration) return [withChanges(state, { status: { loading } })];
    if (loading) return [withChanges(state, { status: { loading, controls: true }, ...stoppedTimer })];
    const timer = status.paused || status.scrubbing ? {} : restartTimer(state);
    return [withChanges(state, { status: { loading }, ...timer })];
  },
};

export const playOrPause = (
  state: PlayerState,
  context: PlayerContext,
  { paused }: { paused: boolean },
): Outcome =>
  state.status.ended
    ? replay(state, context)
    : [
        ...setPaused(state, paused, paused ? stoppedTimer : restartTimer(state)),
        ...reportProgress(state, context, { position: state.status.currentTime, status: { paused } }),
      ];

/** Pauses or plays the video. If a TV has kept playing, the video continues from the TV's position. */
function setPaused(state: PlayerState, paused: boolean, timer: { hideTimerId: number }): Outcome {
  if (paused)
    return [withChanges(state, { status: { paused, controls: true }, ...timer, autoplayOverride: 'pause' })];
  // Forget the last interruption, so that another one at this position may request a new stream.
  const playChanges = { ...timer, autoplayOverride: 'play', lastStreamRenewal: undefined } as const;
  if (!state.isOutOfSyncWithTv) return [withChanges(state, { status: { paused }, ...playChanges })];
  return [
    withChanges(state, { status: { paused, seeking: true }, ...playChanges, isOutOfSyncWithTv: false }),
    { do: 'seek', position: state.status.currentTime, tolerance: SEEK_TOLERANCE },
  ];
}

function replay(state: PlayerState, context: PlayerContext): Outcome {
  const status = { ...state.status, currentTime: 0, seeking: true, paused: false, ended: false };
  return [
    {
      ...state,
      ...restartTimer(state),
      autoplayOverride: 'play',
      isEndOverlayOpen: false,
      isOutOfSyncWithTv: false,
      status,
    },
    { do: 'seek', position: 0, tolerance: SEEK_TOLERANCE },
    ...reportProgress(state, context, { position: 0, status }),
  ];
}
