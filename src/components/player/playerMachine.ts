import type { TitleRecord } from '@/constants/records';
import type { PlaybackStatus, WatchProgress } from './playerTypes';

type PlayerState = {
  status: PlaybackStatus;
  isFullScreen: boolean;
  /** The source cannot be played. */
  hasFailed: boolean;
  /** What a broken stream needs to continue at `resumeAt`: a connection, or the partner's next answer. */
  isAwaited: false | 'connection' | 'stream';
  /** Where and when the stream was last requested again. If it soon breaks off there again, it is given up. */
  renewed?: { position: number; at: number };
  /** Incremented to reload the video, even if the URL stays the same. */
  loadCount: number;
  /** What the user last chose with Play, Pause or by leaving the app, even while the video was loading. */
  wish?: 'play' | 'wait';
  /** Where to resume after the next load, in seconds. */
  resumeAt: number;
  /** The position has been changed, usually by the user. */
  hasSeeked: boolean;
  isEndPanelShown: boolean;
  isCastPanelOpen: boolean;
  /** A TV has played on while the phone's video was paused. */
  isBehindTv: boolean;
  /** Incremented to restart the timer that hides the controls. 0 stops it. */
  hideTimer: number;
  /** The controls are in use by keyboard, switch or screen reader, so they stay. */
  areControlsInUse: boolean;
};

/** The context that the state machine needs for each event. */
export type PlayerScene = {
  isSignedIn: boolean;
  isMovie: boolean;
  isLastEpisode: boolean;
  trailerAutoPlay: boolean;
  isOffline: boolean;
  now: number;
  /** Whether the host can request the stream from the partner again. */
  canRenew: boolean;
};

export type PlayerEvent =
  // The host
  | { type: 'fullScreenEntered'; resumeAt: number }
  | { type: 'fullScreenLeft' }
  /** The resume point has only just arrived. 0 if there is none. */
  | { type: 'placeFound'; position: number }
  | { type: 'sourceChanged' }
  | { type: 'pauseAsked'; paused: boolean }
  // The video
  | { type: 'loadStarted' }
  | { type: 'loaded'; duration: number }
  | { type: 'progressed'; position: number; playableDuration: number }
  | { type: 'seekDone'; position: number }
  | { type: 'buffering'; isBuffering: boolean }
  | { type: 'endReached' }
  | { type: 'failed'; message?: string }
  | { type: 'streamRenewed' }
  | { type: 'streamRefused'; message?: string }
  | { type: 'errorReportAccepted' }
  // The user
  | { type: 'tapped'; isWithoutFinger?: boolean }
  | { type: 'controlsReached' }
  | { type: 'controlsLeft' }
  | { type: 'playPressed'; paused?: boolean }
  | { type: 'skipPressed'; seconds: number }
  | { type: 'barDragged'; fraction: number }
  | { type: 'barReleased'; fraction: number }
  | { type: 'languagePressed' }
  | { type: 'castPressed' }
  | { type: 'castPanelClosed' }
  | { type: 'nextEpisodePressed' }
  | { type: 'replayPressed' }
  | { type: 'endPanelClosed' }
  | { type: 'suggestionPressed'; title: TitleRecord }
  | { type: 'leavePressed' }
  // The phone
  | { type: 'hideTimeOver' }
  | { type: 'connected' }
  | { type: 'receiverReady' }
  /** The receiver already has this video, at this position. */
  | { type: 'receiverFound'; position: number }
  | { type: 'receiverProgressed'; position: number }
  | { type: 'receiverLeft' }
  | { type: 'appLeft'; isInBackground: boolean };

export type PlayerEffect =
  | { do: 'seek'; position: number; tolerance: number }
  | ({ do: 'report' } & WatchProgress)
  /** With `mayGoOn`, a receiver that already has this video keeps its own position. */
  | { do: 'cast'; position: number; mayGoOn?: true }
  | { do: 'resumeOnReceiver' }
  | { do: 'renewStream'; message?: string }
  | { do: 'reportError'; message?: string }
  | { do: 'giveUp' }
  | { do: 'trackFailure' }
  | { do: 'trackWatchTime'; position: number; isLeaving: boolean }
  | { do: 'pickLanguage' }
  | { do: 'playNextEpisode' }
  | { do: 'playSuggestion'; title: TitleRecord }
  | { do: 'leaveFullScreen' };

type Outcome = [state: PlayerState, ...effects: PlayerEffect[]];

const MINUTE = 60;
/** Seconds after which the user counts as watching from the start, so that a late resume point is ignored. */
export const LATE_RESUME_LIMIT = 15;
/** Seconds. A renewed stream that breaks off this close to where it resumed is considered broken. */
const MIN_RENEWED_PROGRESS = 10;
/** Seek tolerance in milliseconds. Finding the exact frame would take longer. */
const SEEK_TOLERANCE = 50;
/** A seek is done when the video is within this many seconds of its target. */
const SEEK_DONE_DISTANCE = 2;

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
  hasFailed: false,
  isAwaited: false,
  loadCount: 0,
  resumeAt: 0,
  hasSeeked: false,
  isEndPanelShown: false,
  isCastPanelOpen: false,
  isBehindTv: false,
  hideTimer: 0,
  areControlsInUse: false,
};

/** Returns the player's next state after an event, and the effects to perform. */
export function transitionPlayer(state: PlayerState, event: PlayerEvent, scene: PlayerScene): Outcome {
  const { status, isFullScreen } = state;
  const after = (changes: Partial<PlaybackStatus>, rest: Partial<PlayerState> = {}): PlayerState => ({
    ...state,
    ...rest,
    status: { ...status, ...changes },
  });
  const moreTime = { hideTimer: state.hideTimer + 1 };
  const noTimer = { hideTimer: 0 };
  /** There is no picture, so the controls must stay for the user to get out. */
  const isStuck = state.hasFailed || !!state.isAwaited;
  /**
   * Progress reported during a seek would make the bar jump. iPhones report no end of the seek if the video was already
   * there, such as at 0:00, so the position decides.
   */
  const isOnItsWay = (position: number) =>
    status.seeking && Math.abs(position - status.currentTime) > SEEK_DONE_DISTANCE;

  /** Progress is only reported for signed-in users, and only for the title itself. */
  const report = (
    position: number,
    news: Partial<PlaybackStatus>,
    leaving?: { isLeaving: true },
  ): PlayerEffect[] =>
    isFullScreen && scene.isSignedIn && !state.hasFailed
      ? [{ do: 'report', position, status: news, ...leaving }]
      : [];

  /** Reports progress every minute, because a phone can die in the middle of a film. */
  const reportMinute = (position: number): PlayerEffect[] =>
    Math.trunc(position / MINUTE) === Math.trunc(status.currentTime / MINUTE)
      ? []
      : report(position, { ...status, paused: false });

  const giveUp = (message?: string, told: PlayerEffect[] = []): Outcome => [
    after({ error: true, loading: false, controls: true }, { ...noTimer, isAwaited: false, hasFailed: true }),
    ...told,
    ...(isFullScreen ? [{ do: 'trackFailure' } as const] : []),
    ...(status.errorReported ? [] : [{ do: 'reportError', message } as const]),
    { do: 'giveUp' },
  ];

  const watched = (isLeaving: boolean): PlayerEffect => ({
    do: 'trackWatchTime',
    position: status.currentTime,
    isLeaving,
  });

  /** Pauses or plays the video. If a TV has played on, it continues from there. */
  const standOrRun = (paused: boolean, timer: Partial<PlayerState>): Outcome => {
    if (paused) return [after({ paused, controls: true }, { ...timer, wish: 'wait' })];
    // Play allows another retry, even where the stream has broken off before.
    const wanted = { ...timer, wish: 'play', renewed: undefined } as const;
    if (!state.isBehindTv) return [after({ paused }, wanted)];
    return [
      after({ paused, seeking: true }, { ...wanted, isBehindTv: false }),
      { do: 'seek', position: status.currentTime, tolerance: SEEK_TOLERANCE },
    ];
  };

  const jumpTo = (wanted: number, changes: Partial<PlaybackStatus> = {}): Outcome => {
    if (!status.duration) return [after({ scrubbing: false })];
    const position = Math.min(Math.max(wanted, 0), status.duration);
    const ended = status.ended && position === status.duration;
    return [
      after(
        { ...changes, controls: true, currentTime: position, seeking: true, scrubbing: false, ended },
        { ...moreTime, isBehindTv: false, resumeAt: position, hasSeeked: true },
      ),
      { do: 'seek', position, tolerance: SEEK_TOLERANCE },
      { do: 'cast', position },
    ];
  };

  const replay = (): Outcome => {
    const news = { ...status, currentTime: 0, seeking: true, paused: false, ended: false };
    return [
      { ...state, ...moreTime, wish: 'play', isEndPanelShown: false, isBehindTv: false, status: news },
      { do: 'seek', position: 0, tolerance: SEEK_TOLERANCE },
      ...report(0, news),
    ];
  };

  const playOrPause = (paused = !status.paused): Outcome =>
    status.ended
      ? replay()
      : [...standOrRun(paused, paused ? noTimer : moreTime), ...report(status.currentTime, { paused })];

  switch (event.type) {
    case 'fullScreenEntered':
      return [{ ...initialPlayerState, isFullScreen: true, resumeAt: event.resumeAt }];
    case 'fullScreenLeft':
      return isFullScreen ? [initialPlayerState, watched(true)] : [state];
    case 'placeFound': {
      const { position } = event;
      if (!isFullScreen) return [state];
      if (!status.duration) return [{ ...state, resumeAt: position || state.resumeAt }];
      const isAtStart = !state.hasSeeked && !status.scrubbing && status.currentTime < LATE_RESUME_LIMIT;
      const [next, ...effects] = position && isAtStart ? jumpTo(position) : [state];
      // The first seconds haven't been reported yet.
      return [next, ...effects, ...report(next.status.currentTime, next.status)];
    }
    case 'sourceChanged':
      // In full screen, the new URL may belong to the same film.
      return [
        after({ error: false }, { hasFailed: false, ...(!isFullScreen && { wish: undefined, resumeAt: 0 }) }),
      ];
    case 'pauseAsked':
      return standOrRun(event.paused || status.ended, moreTime);

    case 'loadStarted':
      return [
        after({
          loading: true,
          error: false,
          ended: false,
          // A broken stream resumes where it broke off.
          currentTime: status.duration ? state.resumeAt : 0,
          playableDuration: 0,
        }),
      ];
    case 'loaded': {
      const { duration } = event;
      const news = { duration, loading: false };
      const timer = status.controls ? moreTime : noTimer;
      const position = state.resumeAt;
      const isResumed = position > 0;
      const toPosition: PlayerEffect = { do: 'seek', position, tolerance: 0 };
      const isTitle = isFullScreen && scene.isSignedIn;
      const paused = state.wish ? state.wish === 'wait' : !isTitle && !scene.trailerAutoPlay;
      if (!isTitle) {
        return isResumed && !isFullScreen
          ? [after({ ...news, paused, seeking: true }, timer), toPosition]
          : [after({ ...news, paused }, timer)];
      }
      return [
        after({ ...news, paused, currentTime: position, seeking: isResumed }, timer),
        ...(isResumed ? [toPosition] : []),
        { do: 'report', position, status: { duration, ended: false, paused } },
        { do: 'cast', position, mayGoOn: true },
      ];
    }
    case 'progressed': {
      const { position, playableDuration } = event;
      // Without a duration, this is still about the previous episode.
      if (status.scrubbing || !status.duration || isOnItsWay(position)) return [state];
      const loading = status.loading && position === status.currentTime;
      // Don't report a paused phone, which a TV may have overtaken, or the end, which has its own report.
      const isWatched = !status.paused && position < status.duration;
      return [
        after({ currentTime: position, playableDuration, loading, seeking: false }),
        ...(isWatched ? reportMinute(position) : []),
      ];
    }
    case 'seekDone':
      // A paused video makes no progress that could hide the spinner.
      return status.scrubbing
        ? [state]
        : [after({ currentTime: event.position, seeking: false, loading: false })];
    case 'buffering': {
      // After a seek to the end, Android reports buffering although there is nothing left to load.
      const loading = event.isBuffering && !status.ended;
      if (!isFullScreen || !status.duration) return [after({ loading })];
      if (loading) return [after({ loading, controls: true }, noTimer)];
      return [after({ loading }, status.paused || status.scrubbing ? {} : moreTime)];
    }
    case 'endReached': {
      const { duration } = status;
      const atEnd = { ended: true, paused: true, controls: true, loading: false, currentTime: duration };
      const news = { ...status, ...atEnd };
      if (isFullScreen && !scene.isMovie && scene.isLastEpisode) {
        return [{ ...state, status: news }, ...report(status.duration, news), { do: 'playNextEpisode' }];
      }
      const timer = status.controls ? moreTime : noTimer;
      return [
        { ...state, ...timer, status: news, isEndPanelShown: isFullScreen },
        ...report(status.duration, news),
      ];
    }
    case 'failed': {
      const { message } = event;
      const resumeAt = status.duration ? status.currentTime : state.resumeAt;
      // Report the position now, as the connection may be gone for good.
      const isToTell = status.duration > 0 && !status.ended;
      const told = isToTell ? report(resumeAt, { ...status, paused: true }, { isLeaving: true }) : [];
      if (scene.isOffline)
        return [
          after({ loading: false, controls: true }, { ...noTimer, resumeAt, isAwaited: 'connection' }),
          ...told,
        ];
      const { renewed } = state;
      const isBroken =
        !!renewed &&
        Math.abs(resumeAt - renewed.position) < MIN_RENEWED_PROGRESS &&
        scene.now - renewed.at < MINUTE * 1000;
      if (isFullScreen && scene.canRenew && !isBroken)
        return [
          after(
            { loading: true, controls: true },
            { ...noTimer, resumeAt, isAwaited: 'stream', renewed: { position: resumeAt, at: scene.now } },
          ),
          ...told,
          { do: 'renewStream', message },
        ];
      return giveUp(message, told);
    }
    case 'connected':
      if (state.isAwaited !== 'connection') return [state];
      return isFullScreen && scene.canRenew
        ? [after({ loading: true }, { isAwaited: 'stream' }), { do: 'renewStream' }]
        : [after({ loading: true }, { isAwaited: false, loadCount: state.loadCount + 1 })];
    case 'streamRenewed':
      if (state.isAwaited !== 'stream') return [state];
      return [after({}, { isAwaited: false, loadCount: state.loadCount + 1 })];
    case 'streamRefused':
      if (state.isAwaited !== 'stream') return [state];
      return scene.isOffline
        ? [after({ loading: false }, { isAwaited: 'connection' })]
        : giveUp(event.message);
    case 'errorReportAccepted':
      return [after({ errorReported: true })];

    case 'tapped':
      if (isStuck) return [state];
      return status.controls
        ? [after({ controls: false }, { ...noTimer, areControlsInUse: false })]
        : [after({ controls: true }, { ...moreTime, areControlsInUse: event.isWithoutFinger })];
    case 'controlsReached':
      return [after({ controls: true }, { ...(!status.controls && moreTime), areControlsInUse: true })];
    case 'controlsLeft':
      // The end panel takes the focus from the controls, but its user still needs more time.
      return [{ ...state, areControlsInUse: state.areControlsInUse && state.isEndPanelShown }];
    case 'playPressed':
      return playOrPause(event.paused);
    case 'skipPressed':
      return jumpTo(status.currentTime + event.seconds);
    case 'barDragged': {
      const position = event.fraction * status.duration;
      const next = after({ scrubbing: true, currentTime: position }, noTimer);
      return status.scrubbing ? [next] : [next, { do: 'cast', position }];
    }
    case 'barReleased': {
      const position = event.fraction * status.duration;
      // A seek to the current position may trigger no event that could hide the spinner.
      return jumpTo(position, { loading: !status.ended && position > status.playableDuration });
    }
    // Pause while the user chooses.
    case 'languagePressed': {
      const [next, ...effects] = playOrPause(true);
      return [next, { do: 'pickLanguage' }, ...effects];
    }
    case 'castPressed': {
      const [next, ...effects] = playOrPause(true);
      return [{ ...next, isCastPanelOpen: true }, ...effects];
    }
    case 'castPanelClosed':
      return [{ ...state, isCastPanelOpen: false }];
    case 'nextEpisodePressed':
      // A double tap would skip an episode.
      if (status.loading && !status.duration) return [state];
      return [
        after(
          { currentTime: 0, playableDuration: 0, duration: 0, paused: true, loading: true, ended: false },
          {
            resumeAt: 0,
            renewed: undefined,
            isAwaited: false,
            wish: undefined,
            isEndPanelShown: false,
            isBehindTv: false,
          },
        ),
        // An episode watched to its end has already been reported.
        ...(status.duration && !status.ended
          ? report(status.currentTime, { ...status, paused: true }, { isLeaving: true })
          : []),
        { do: 'playNextEpisode' },
      ];
    case 'replayPressed':
      return replay();
    case 'endPanelClosed':
      return [{ ...state, isEndPanelShown: false }];
    case 'suggestionPressed':
      // The host leaves full screen for the suggestion, so later events aren't about this title.
      return [initialPlayerState, watched(true), { do: 'playSuggestion', title: event.title }];
    case 'leavePressed': {
      if (!isFullScreen) return [state];
      // Before the video loads, there is nothing to report, and the old resume point stays.
      const hasLoaded = status.duration > 0;
      return [
        initialPlayerState,
        watched(true),
        { do: 'leaveFullScreen' },
        ...(hasLoaded
          ? [{ do: 'report', position: status.currentTime, status, isLeaving: true } as const]
          : []),
      ];
    }

    case 'hideTimeOver':
      // Keep the controls of a paused video, so that users who return find the play button.
      return [status.paused || isStuck ? state : after({ controls: false }, noTimer)];
    case 'receiverReady':
      return status.duration ? [state, { do: 'cast', position: status.currentTime }] : [state];
    case 'receiverFound': {
      const { position } = event;
      if (!isFullScreen || !status.duration) return [state];
      return [
        after({ paused: true, controls: true, currentTime: position, seeking: true }, { wish: 'wait' }),
        { do: 'seek', position, tolerance: SEEK_TOLERANCE },
        // The TV may have been paused with its own remote. If the phone is paused, nobody has asked to continue.
        ...(status.paused ? [] : [{ do: 'resumeOnReceiver' } as const]),
      ];
    }
    case 'receiverProgressed': {
      // Until the TV has taken over, the phone plays too. Later, the TV may still report the previous episode.
      const isOnTv = isFullScreen && status.paused && !status.ended && status.duration > 0;
      const { position } = event;
      if (!isOnTv || status.scrubbing || isOnItsWay(position)) return [state];
      return [
        after({ currentTime: position, seeking: false }, { isBehindTv: true }),
        ...reportMinute(position),
      ];
    }
    case 'receiverLeft':
      return state.isBehindTv ? [state, ...report(status.currentTime, status)] : [state];
    case 'appLeft': {
      const news = { ...status, paused: true, controls: true };
      const next = after(news, { ...moreTime, wish: 'wait' });
      // The user may never return from the background.
      if (!isFullScreen || !event.isInBackground) return [next];
      return [next, watched(false), ...(status.duration ? report(status.currentTime, news) : [])];
    }
  }
}

/** Returns a resume point in whole seconds, or 0 if there is none. */
export function resumeSeconds(point?: { progress: number } | number): number {
  const seconds = typeof point === 'number' ? point : (point?.progress ?? 0);
  return Math.trunc(seconds) || 0;
}
