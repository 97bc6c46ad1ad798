import type { TitleRecord } from '@/constants/records';
import type { PlaybackStatus, ProgressReport } from './playerTypes';

type PlayerState = {
  status: PlaybackStatus;
  isFullScreen: boolean;
  /** Unlike `status.error`, this stays true if the video starts to load again. */
  isSourceUnplayable: boolean;
  /** What an interrupted stream needs before it continues at `resumeAt`: a connection, or a new stream. */
  waitingFor: false | 'connection' | 'stream';
  /** Where and when the stream was last interrupted. If the new one is soon interrupted there too, playback fails. */
  lastStreamRenewal?: { position: number; at: number };
  /** Incremented to reload the video, even if the URL stays the same. */
  reloadCount: number;
  /** Whether the video plays or stays paused once it has loaded. If undefined, the autoplay rules decide. */
  autoplayOverride?: 'play' | 'pause';
  /** Where to resume after the next load, in seconds. */
  resumeAt: number;
  /** Whether the user has skipped or used the seek bar, or the video has jumped to a late resume point. */
  hasSeeked: boolean;
  isEndOverlayOpen: boolean;
  isCastingPanelOpen: boolean;
  /** Whether a TV has kept playing while the phone's video was paused. If so, the phone must seek before it plays. */
  isOutOfSyncWithTv: boolean;
  /** Incremented to restart the timer that hides the controls. 0 stops it. */
  hideTimerId: number;
  /** Whether the user operates the controls by keyboard, switch or screen reader. If so, the controls stay visible. */
  areControlsInUse: boolean;
};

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

export type PlayerEvent =
  // From the host, which is the component that renders the player
  /** The film or episode starts. Outside full screen, the player only shows trailers. */
  | { type: 'fullScreenEntered'; resumeAt: number }
  | { type: 'fullScreenLeft' }
  /** The request for the resume point finished after full screen had opened. `position` is 0 if there is none. */
  | { type: 'resumePointLoaded'; position: number }
  | { type: 'sourceChanged' }
  | { type: 'playPauseRequested'; paused: boolean }
  // From the video
  | { type: 'loadStarted' }
  | { type: 'loaded'; duration: number }
  | { type: 'progressed'; position: number; playableDuration: number }
  | { type: 'seekDone'; position: number }
  | { type: 'buffering'; isBuffering: boolean }
  | { type: 'endReached' }
  | { type: 'failed'; message?: string }
  // From the servers, after a failure
  | { type: 'streamRenewed' }
  | { type: 'streamRefused'; message?: string }
  | { type: 'errorReportAccepted' }
  // From the user
  /** Shows or hides the controls. `isNonTouch` is true for presses by keyboard, switch or screen reader. */
  | { type: 'videoPressed'; isNonTouch?: boolean }
  | { type: 'controlsUseStarted' }
  | { type: 'controlsUseEnded' }
  | { type: 'playPressed' }
  | { type: 'skipPressed'; seconds: number }
  | { type: 'barDragged'; fraction: number }
  | { type: 'barReleased'; fraction: number }
  | { type: 'languagePressed' }
  | { type: 'castPressed' }
  | { type: 'castingPanelClosed' }
  | { type: 'nextEpisodePressed' }
  | { type: 'replayPressed' }
  | { type: 'endOverlayClosed' }
  | { type: 'suggestionPressed'; title: TitleRecord }
  | { type: 'exitRequested' }
  // From the phone, or from the TV that the video is cast to
  | { type: 'hideTimerEnded' }
  | { type: 'connectionAvailable' }
  | { type: 'tvReady' }
  /** The TV now plays the video instead of the phone. */
  | { type: 'tvTookOver' }
  /** The TV has already loaded this video, and is at this position. */
  | { type: 'foundOnTv'; position: number }
  | { type: 'tvProgressed'; position: number }
  | { type: 'tvDisconnected' }
  /** `isInBackground` is false if something only covers the app, such as a phone call. */
  | { type: 'appLeft'; isInBackground: boolean };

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

type PlayerStateChanges = Partial<Omit<PlayerState, 'status'>> & { status: Partial<PlaybackStatus> };

type Outcome = [state: PlayerState, ...effects: PlayerEffect[]];

/** In seconds. */
const MINUTE = 60;
/** In seconds. Once the video is past this position, a late resume point is ignored. */
export const LATE_RESUME_LIMIT = 15;
/** In seconds. If a new stream is interrupted within a minute, and this close to where it resumed, playback fails. */
const MIN_PROGRESS_AFTER_RENEWAL = 10;
/** In milliseconds. A seek may miss its target by this much, because finding the exact frame would take longer. */
const SEEK_TOLERANCE = 50;
/** A seek is done when the video is within this many seconds of its target. */
const SEEK_COMPLETION_THRESHOLD = 2;

const initialStatus: PlaybackStatus = {
  paused: true,
  loading: true,
  controls: true,
  scrubbing: false,
  seeking: false,
  error: false,
  errorReported: false,
  currentTime: 0,
  playableDuration: 0,
  duration: 0,
  ended: false,
};

export const initialPlayerState: PlayerState = {
  status: initialStatus,
  isFullScreen: false,
  isSourceUnplayable: false,
  waitingFor: false,
  reloadCount: 0,
  resumeAt: 0,
  hasSeeked: false,
  isEndOverlayOpen: false,
  isCastingPanelOpen: false,
  isOutOfSyncWithTv: false,
  hideTimerId: 0,
  areControlsInUse: false,
};

export function transitionPlayer(state: PlayerState, event: PlayerEvent, context: PlayerContext): Outcome {
  const { status, isFullScreen } = state;
  const withChanges = ({ status: statusChanges, ...changes }: PlayerStateChanges): PlayerState => ({
    ...state,
    ...changes,
    status: { ...status, ...statusChanges },
  });
  const restartedTimer = { hideTimerId: state.hideTimerId + 1 };
  const stoppedTimer = { hideTimerId: 0 };
  /** Without a video, the controls stay visible, so that the user can leave. */
  const hasNoVideo = state.isSourceUnplayable || !!state.waitingFor;
  /**
   * Progress reported during a seek would make the bar jump. Compare positions, because iPhones don't report the end of
   * a seek if the video was already there, such as at 0:00.
   */
  const isStillSeeking = (position: number) =>
    status.seeking && Math.abs(position - status.currentTime) > SEEK_COMPLETION_THRESHOLD;

  /** Reports progress in the title itself, but not in trailers, and only for signed-in users. */
  const reportProgress = (
    position: number,
    reportedStatus: Partial<PlaybackStatus>,
    stopping?: { isStopping: true },
  ): PlayerEffect[] =>
    isFullScreen && context.isSignedIn && !state.isSourceUnplayable
      ? [{ do: 'reportProgress', position, status: reportedStatus, ...stopping }]
      : [];

  /**
   * Reports progress every minute, because a phone can run out of battery in the middle of a film. While a TV is
   * playing, only the phone's own video is paused, so don't report a pause.
   */
  const reportEveryMinute = (position: number): PlayerEffect[] =>
    Math.trunc(position / MINUTE) === Math.trunc(status.currentTime / MINUTE)
      ? []
      : reportProgress(position, { ...status, paused: false });

  const fail = (message?: string, progressReport: PlayerEffect[] = []): Outcome => [
    withChanges({
      status: { error: true, loading: false, controls: true },
      ...stoppedTimer,
      waitingFor: false,
      isSourceUnplayable: true,
    }),
    ...progressReport,
    ...(isFullScreen ? [{ do: 'reportFailureToAnalytics' } as const] : []),
    ...(status.errorReported ? [] : [{ do: 'reportFailureToServer', message } as const]),
    { do: 'reportFailureToHost' },
  ];

  const reportWatchTime = ({ isLeaving }: { isLeaving: boolean }): PlayerEffect => ({
    do: 'reportWatchTime',
    position: status.currentTime,
    isLeaving,
  });

  /** Pauses or plays the video. If a TV has kept playing, the video continues from the TV's position. */
  const setPaused = (paused: boolean, timer: { hideTimerId: number }): Outcome => {
    if (paused)
      return [withChanges({ status: { paused, controls: true }, ...timer, autoplayOverride: 'pause' })];
    // Forget the last interruption, so that another one at this position may request a new stream.
    const playChanges = { ...timer, autoplayOverride: 'play', lastStreamRenewal: undefined } as const;
    if (!state.isOutOfSyncWithTv) return [withChanges({ status: { paused }, ...playChanges })];
    return [
      withChanges({ status: { paused, seeking: true }, ...playChanges, isOutOfSyncWithTv: false }),
      { do: 'seek', position: status.currentTime, tolerance: SEEK_TOLERANCE },
    ];
  };

  const seekTo = (target: number, statusChanges: Partial<PlaybackStatus> = {}): Outcome => {
    if (!status.duration) return [withChanges({ status: { scrubbing: false } })];
    const position = Math.min(Math.max(target, 0), status.duration);
    const ended = status.ended && position === status.duration;
    return [
      withChanges({
        status: {
          ...statusChanges,
          controls: true,
          currentTime: position,
          seeking: true,
          scrubbing: false,
          ended,
        },
        ...restartedTimer,
        isOutOfSyncWithTv: false,
        resumeAt: position,
        hasSeeked: true,
      }),
      { do: 'seek', position, tolerance: SEEK_TOLERANCE },
      { do: 'playOnTv', position },
    ];
  };

  const replay = (): Outcome => {
    const newStatus = { ...status, currentTime: 0, seeking: true, paused: false, ended: false };
    return [
      {
        ...state,
        ...restartedTimer,
        autoplayOverride: 'play',
        isEndOverlayOpen: false,
        isOutOfSyncWithTv: false,
        status: newStatus,
      },
      { do: 'seek', position: 0, tolerance: SEEK_TOLERANCE },
      ...reportProgress(0, newStatus),
    ];
  };

  const playOrPause = ({ paused }: { paused: boolean }): Outcome =>
    status.ended
      ? replay()
      : [
          ...setPaused(paused, paused ? stoppedTimer : restartedTimer),
          ...reportProgress(status.currentTime, { paused }),
        ];

  switch (event.type) {
    case 'fullScreenEntered':
      return [{ ...initialPlayerState, isFullScreen: true, resumeAt: event.resumeAt }];
    case 'fullScreenLeft':
      return isFullScreen ? [initialPlayerState, reportWatchTime({ isLeaving: true })] : [state];
    case 'resumePointLoaded': {
      const { position } = event;
      if (!isFullScreen) return [state];
      if (!status.duration) return [{ ...state, resumeAt: position || state.resumeAt }];
      const isAtStart = !state.hasSeeked && !status.scrubbing && status.currentTime < LATE_RESUME_LIMIT;
      const [next, ...effects] = position && isAtStart ? seekTo(position) : [state];
      // Report the position now, because the host ignored the first seconds while it waited for the resume point.
      return [next, ...effects, ...reportProgress(next.status.currentTime, next.status)];
    }
    case 'sourceChanged':
      // In full screen, the new URL may belong to the same film, so keep the position.
      return [
        withChanges({
          status: { error: false },
          isSourceUnplayable: false,
          ...(!isFullScreen && { autoplayOverride: undefined, resumeAt: 0 }),
        }),
      ];
    case 'playPauseRequested':
      return setPaused(event.paused || status.ended, restartedTimer);

    case 'loadStarted':
      return [
        withChanges({
          status: {
            loading: true,
            error: false,
            ended: false,
            // An interrupted stream resumes where it stopped.
            currentTime: status.duration ? state.resumeAt : 0,
            playableDuration: 0,
          },
        }),
      ];
    case 'loaded': {
      const { duration } = event;
      const loadedStatus = { duration, loading: false };
      const timer = status.controls ? restartedTimer : stoppedTimer;
      const position = state.resumeAt;
      const isResumed = position > 0;
      const seekEffect: PlayerEffect = { do: 'seek', position, tolerance: 0 };
      const canResume = isFullScreen && context.isSignedIn;
      const paused = state.autoplayOverride
        ? state.autoplayOverride === 'pause'
        : !canResume && !context.trailerAutoPlay;
      if (!canResume) {
        // A trailer continues where its stream was interrupted. In full screen, guests start from the beginning.
        return isResumed && !isFullScreen
          ? [withChanges({ status: { ...loadedStatus, paused, seeking: true }, ...timer }), seekEffect]
          : [withChanges({ status: { ...loadedStatus, paused }, ...timer })];
      }
      return [
        withChanges({
          status: { ...loadedStatus, paused, currentTime: position, seeking: isResumed },
          ...timer,
        }),
        ...(isResumed ? [seekEffect] : []),
        { do: 'reportProgress', position, status: { duration, ended: false, paused } },
        { do: 'playOnTv', position, canKeepTvPosition: true },
      ];
    }
    case 'progressed': {
      const { position, playableDuration } = event;
      // If there is no duration yet, this progress still belongs to the previous episode.
      if (status.scrubbing || !status.duration || isStillSeeking(position)) return [state];
      const loading = status.loading && position === status.currentTime;
      // Don't report a paused video, because a TV may be further ahead. The end has its own report.
      const shouldReport = !status.paused && position < status.duration;
      return [
        withChanges({ status: { currentTime: position, playableDuration, loading, seeking: false } }),
        ...(shouldReport ? reportEveryMinute(position) : []),
      ];
    }
    case 'seekDone':
      // Hide the spinner here. Otherwise, only progress would hide it, and a paused video makes none.
      return status.scrubbing
        ? [state]
        : [withChanges({ status: { currentTime: event.position, seeking: false, loading: false } })];
    case 'buffering': {
      // After a seek to the end, Android reports buffering although there is nothing left to load.
      const loading = event.isBuffering && !status.ended;
      if (!isFullScreen || !status.duration) return [withChanges({ status: { loading } })];
      if (loading) return [withChanges({ status: { loading, controls: true }, ...stoppedTimer })];
      return [
        withChanges({ status: { loading }, ...(status.paused || status.scrubbing ? {} : restartedTimer) }),
      ];
    }
    case 'endReached': {
      const { duration } = status;
      const endStatus = { ended: true, paused: true, controls: true, loading: false, currentTime: duration };
      const newStatus = { ...status, ...endStatus };
      if (isFullScreen && !context.isMovie && context.isLastEpisode) {
        return [
          { ...state, status: newStatus },
          ...reportProgress(status.duration, newStatus),
          // Without a next episode, the host leaves full screen.
          { do: 'playNextEpisode' },
        ];
      }
      const timer = status.controls ? restartedTimer : stoppedTimer;
      return [
        { ...state, ...timer, status: newStatus, isEndOverlayOpen: isFullScreen },
        ...reportProgress(status.duration, newStatus),
      ];
    }
    case 'failed': {
      const { message } = event;
      const resumeAt = status.duration ? status.currentTime : state.resumeAt;
      // Report the position now, as the connection may be gone for good.
      const hasUnreportedProgress = status.duration > 0 && !status.ended;
      const progressReport = hasUnreportedProgress
        ? reportProgress(resumeAt, { ...status, paused: true }, { isStopping: true })
        : [];
      if (context.isOffline)
        return [
          withChanges({
            status: { loading: false, controls: true },
            ...stoppedTimer,
            resumeAt,
            waitingFor: 'connection',
          }),
          ...progressReport,
        ];
      const { lastStreamRenewal } = state;
      const hasFailedAgain =
        !!lastStreamRenewal &&
        Math.abs(resumeAt - lastStreamRenewal.position) < MIN_PROGRESS_AFTER_RENEWAL &&
        context.now - lastStreamRenewal.at < MINUTE * 1000;
      if (isFullScreen && context.canRenewStream && !hasFailedAgain)
        return [
          withChanges({
            status: { loading: true, controls: true },
            ...stoppedTimer,
            resumeAt,
            waitingFor: 'stream',
            lastStreamRenewal: { position: resumeAt, at: context.now },
          }),
          ...progressReport,
          { do: 'renewStream', message },
        ];
      return fail(message, progressReport);
    }
    case 'connectionAvailable':
      if (state.waitingFor !== 'connection') return [state];
      return isFullScreen && context.canRenewStream
        ? [withChanges({ status: { loading: true }, waitingFor: 'stream' }), { do: 'renewStream' }]
        : [withChanges({ status: { loading: true }, waitingFor: false, reloadCount: state.reloadCount + 1 })];
    case 'streamRenewed':
      if (state.waitingFor !== 'stream') return [state];
      return [{ ...state, waitingFor: false, reloadCount: state.reloadCount + 1 }];
    case 'streamRefused':
      if (state.waitingFor !== 'stream') return [state];
      return context.isOffline
        ? [withChanges({ status: { loading: false }, waitingFor: 'connection' })]
        : fail(event.message);
    case 'errorReportAccepted':
      return [withChanges({ status: { errorReported: true } })];

    case 'videoPressed':
      if (hasNoVideo) return [state];
      return status.controls
        ? [withChanges({ status: { controls: false }, ...stoppedTimer, areControlsInUse: false })]
        : [
            withChanges({
              status: { controls: true },
              ...restartedTimer,
              areControlsInUse: event.isNonTouch,
            }),
          ];
    case 'controlsUseStarted':
      return [
        withChanges({
          status: { controls: true },
          ...(!status.controls && restartedTimer),
          areControlsInUse: true,
        }),
      ];
    case 'controlsUseEnded':
      // The end overlay takes the focus from the controls, but the user still needs more time.
      return [{ ...state, areControlsInUse: state.areControlsInUse && state.isEndOverlayOpen }];
    case 'playPressed':
      return playOrPause({ paused: !status.paused });
    case 'skipPressed':
      return seekTo(status.currentTime + event.seconds);
    case 'barDragged': {
      const position = event.fraction * status.duration;
      const next = withChanges({ status: { scrubbing: true, currentTime: position }, ...stoppedTimer });
      return status.scrubbing ? [next] : [next, { do: 'playOnTv', position }];
    }
    case 'barReleased': {
      const position = event.fraction * status.duration;
      // Show no spinner if the video may already be at this position, because no event would hide it.
      return seekTo(position, { loading: !status.ended && position > status.playableDuration });
    }
    // Pause the video while the user chooses a language or a TV.
    case 'languagePressed': {
      const [next, ...effects] = playOrPause({ paused: true });
      return [next, { do: 'pickLanguage' }, ...effects];
    }
    case 'castPressed': {
      const [next, ...effects] = playOrPause({ paused: true });
      return [{ ...next, isCastingPanelOpen: true }, ...effects];
    }
    case 'castingPanelClosed':
      return [{ ...state, isCastingPanelOpen: false }];
    case 'nextEpisodePressed':
      // Ignore a second tap, which would skip an episode.
      if (status.loading && !status.duration) return [state];
      return [
        withChanges({
          status: {
            currentTime: 0,
            playableDuration: 0,
            duration: 0,
            paused: true,
            loading: true,
            ended: false,
          },
          resumeAt: 0,
          lastStreamRenewal: undefined,
          waitingFor: false,
          autoplayOverride: undefined,
          isEndOverlayOpen: false,
          isOutOfSyncWithTv: false,
        }),
        // An episode watched to its end has already been reported.
        ...(status.duration && !status.ended
          ? reportProgress(status.currentTime, { ...status, paused: true }, { isStopping: true })
          : []),
        { do: 'playNextEpisode' },
      ];
    case 'replayPressed':
      return replay();
    case 'endOverlayClosed':
      return [{ ...state, isEndOverlayOpen: false }];
    case 'suggestionPressed':
      // Reset now: the host leaves full screen to open the suggestion, so later events aren't about this title.
      return [
        initialPlayerState,
        reportWatchTime({ isLeaving: true }),
        { do: 'playSuggestion', title: event.title },
      ];
    case 'exitRequested': {
      if (!isFullScreen) return [state];
      // If the video hasn't loaded yet, there is no progress to report, and the user keeps the old resume point.
      const hasLoaded = status.duration > 0;
      return [
        initialPlayerState,
        reportWatchTime({ isLeaving: true }),
        { do: 'leaveFullScreen' },
        ...(hasLoaded
          ? [{ do: 'reportProgress', position: status.currentTime, status, isStopping: true } as const]
          : []),
      ];
    }

    case 'hideTimerEnded':
      // Keep the controls visible while the video is paused, so that users who return find the play button.
      return [
        status.paused || hasNoVideo ? state : withChanges({ status: { controls: false }, ...stoppedTimer }),
      ];
    case 'tvReady':
      return status.duration ? [state, { do: 'playOnTv', position: status.currentTime }] : [state];
    case 'tvTookOver':
      return playOrPause({ paused: true });
    case 'foundOnTv': {
      const { position } = event;
      if (!isFullScreen || !status.duration) return [state];
      return [
        withChanges({
          status: { paused: true, controls: true, currentTime: position, seeking: true },
          autoplayOverride: 'pause',
        }),
        { do: 'seek', position, tolerance: SEEK_TOLERANCE },
        // The TV may have been paused with its own remote. Only resume it if the user has tapped Play on the phone.
        ...(status.paused ? [] : [{ do: 'resumeOnTv' } as const]),
      ];
    }
    case 'tvProgressed': {
      // Ignore the TV while the phone is still playing. Also ignore it while the next episode loads, because the TV may
      // still report the previous one.
      const isOnTv = isFullScreen && status.paused && !status.ended && status.duration > 0;
      const { position } = event;
      if (!isOnTv || status.scrubbing || isStillSeeking(position)) return [state];
      return [
        withChanges({ status: { currentTime: position, seeking: false }, isOutOfSyncWithTv: true }),
        ...reportEveryMinute(position),
      ];
    }
    case 'tvDisconnected':
      return state.isOutOfSyncWithTv ? [state, ...reportProgress(status.currentTime, status)] : [state];
    case 'appLeft': {
      const newStatus = { ...status, paused: true, controls: true };
      const next = withChanges({ status: newStatus, ...restartedTimer, autoplayOverride: 'pause' });
      // When the app goes to the background, report now, because the user may never return.
      if (!isFullScreen || !event.isInBackground) return [next];
      return [
        next,
        reportWatchTime({ isLeaving: false }),
        ...(status.duration ? reportProgress(status.currentTime, newStatus) : []),
      ];
    }
  }
}

/** Returns a resume point in whole seconds, or 0 if there is none. */
export function getResumeSeconds(point?: { progress: number } | number): number {
  const seconds = typeof point === 'number' ? point : (point?.progress ?? 0);
  return Math.trunc(seconds) || 0;
}
