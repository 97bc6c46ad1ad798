import type { TitleRecord } from '@/constants/records';
import type { PlaybackStatus, WatchProgress } from './playerTypes';

type PlayerState = {
  status: PlaybackStatus;
  isFullScreen: boolean;
  /** The source cannot be played. */
  hasFailed: boolean;
  /** The stream has broken off, and goes on from `resumeAt` with the next connection or the partner's next answer. */
  isAwaited: false | 'connection' | 'stream';
  /** Where and when the stream was asked for anew. One that breaks off there again at once is broken itself. */
  renewed?: { position: number; at: number };
  /** Tells each load of the same address from the one before. */
  loads: number;
  /** What the person has said last, by Play, Pause or leaving the app. It also counts for a video that still loads. */
  wish?: 'play' | 'wait';
  /** Seconds at which the next video in full screen starts. */
  resumeAt: number;
  /** Somebody has chosen the place themselves. */
  isMoved: boolean;
  isEndPanelShown: boolean;
  /** The TVs to choose from. */
  isCastPanelOpen: boolean;
  /** A TV has gone on while the video on the phone stood still. */
  isBehindTv: boolean;
  /** Grows whenever the controls are given more time; 0 while they stay until somebody taps. */
  hideTimer: number;
  /** Somebody is at the controls with a keyboard or a switch, so they stay. */
  isHeld: boolean;
};

/** What the machine has to know of its surroundings when something happens. */
export type PlayerScene = {
  isSignedIn: boolean;
  isMovie: boolean;
  isLastEpisode: boolean;
  trailerAutoPlay: boolean;
  isOffline: boolean;
  now: number;
  /** The host can ask the partner for the stream again. */
  canRenew: boolean;
};

export type PlayerEvent =
  // The host
  | { type: 'fullScreenEntered'; resumeAt: number }
  | { type: 'fullScreenLeft' }
  /** Where the person has stopped last time is known only now; 0 when they have not begun. */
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
  // The person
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
  /** It has gone on with this very video since the person left the player. */
  | { type: 'receiverFound'; position: number }
  | { type: 'receiverProgressed'; position: number }
  | { type: 'receiverLeft' }
  | { type: 'appLeft'; isInBackground: boolean };

export type PlayerEffect =
  | { do: 'seek'; position: number; tolerance: number }
  | ({ do: 'report' } & WatchProgress)
  /** A receiver that plays this very video already may go on where it is. */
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
/** Seconds after which somebody has settled for watching a video from its start. */
export const BEGINNING = 15;
/** A stream that plays longer than this before it breaks off again was good. */
const SOUND_AFTER = 10;
/** Milliseconds by which a jump may miss, so that it need not wait for the exact picture. */
const CLOSE_ENOUGH = 50;
/** Seconds around the moment that a video jumps to, in which it has arrived. */
const ARRIVAL = 2;

const unloaded: PlaybackStatus = {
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

export const playerAtStart: PlayerState = {
  status: unloaded,
  isFullScreen: false,
  hasFailed: false,
  isAwaited: false,
  loads: 0,
  resumeAt: 0,
  isMoved: false,
  isEndPanelShown: false,
  isCastPanelOpen: false,
  isBehindTv: false,
  hideTimer: 0,
  isHeld: false,
};

/** The state of a running video after something has happened, and what is to be done about it. */
export function playerAfter(state: PlayerState, event: PlayerEvent, scene: PlayerScene): Outcome {
  const { status, isFullScreen } = state;
  const after = (changes: Partial<PlaybackStatus>, rest: Partial<PlayerState> = {}): PlayerState => ({
    ...state,
    ...rest,
    status: { ...status, ...changes },
  });
  const moreTime = { hideTimer: state.hideTimer + 1 };
  const noTimer = { hideTimer: 0 };
  /** There is no picture, and the controls hold the way out. */
  const isStuck = state.hasFailed || !!state.isAwaited;
  /**
   * What a video tells on its way to another moment would make the bar jump. An iPhone tells of no arrival when the video
   * has been there already, such as at 0:00, so its place has to tell.
   */
  const isOnItsWay = (position: number) =>
    status.seeking && Math.abs(position - status.currentTime) > ARRIVAL;

  /** Progress is kept for signed-in users, and only of the title itself. */
  const report = (
    position: number,
    news: Partial<PlaybackStatus>,
    leaving?: { isLeaving: true },
  ): PlayerEffect[] =>
    isFullScreen && scene.isSignedIn && !state.hasFailed
      ? [{ do: 'report', position, status: news, ...leaving }]
      : [];

  /** Nobody may ever come back to this page: a phone can die in the middle of a film. */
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

  /** Lets the video stand still or run; it runs from where a TV has come. */
  const standOrRun = (paused: boolean, timer: Partial<PlayerState>): Outcome => {
    if (paused) return [after({ paused, controls: true }, { ...timer, wish: 'wait' })];
    // Whoever presses Play wants another try, also where the stream has broken off before.
    const wanted = { ...timer, wish: 'play', renewed: undefined } as const;
    if (!state.isBehindTv) return [after({ paused }, wanted)];
    return [
      after({ paused, seeking: true }, { ...wanted, isBehindTv: false }),
      { do: 'seek', position: status.currentTime, tolerance: CLOSE_ENOUGH },
    ];
  };

  const jumpTo = (wanted: number, changes: Partial<PlaybackStatus> = {}): Outcome => {
    if (!status.duration) return [after({ scrubbing: false })];
    const position = Math.min(Math.max(wanted, 0), status.duration);
    const ended = status.ended && position === status.duration;
    return [
      after(
        { ...changes, controls: true, currentTime: position, seeking: true, scrubbing: false, ended },
        { ...moreTime, isBehindTv: false, resumeAt: position, isMoved: true },
      ),
      { do: 'seek', position, tolerance: CLOSE_ENOUGH },
      { do: 'cast', position },
    ];
  };

  const replay = (): Outcome => {
    const news = { ...status, currentTime: 0, seeking: true, paused: false, ended: false };
    return [
      { ...state, ...moreTime, wish: 'play', isEndPanelShown: false, isBehindTv: false, status: news },
      { do: 'seek', position: 0, tolerance: CLOSE_ENOUGH },
      ...report(0, news),
    ];
  };

  const playOrPause = (paused = !status.paused): Outcome =>
    status.ended
      ? replay()
      : [...standOrRun(paused, paused ? noTimer : moreTime), ...report(status.currentTime, { paused })];

  switch (event.type) {
    case 'fullScreenEntered':
      return [{ ...playerAtStart, isFullScreen: true, resumeAt: event.resumeAt }];
    case 'fullScreenLeft':
      return isFullScreen ? [playerAtStart, watched(true)] : [state];
    case 'placeFound': {
      const { position } = event;
      if (!isFullScreen) return [state];
      if (!status.duration) return [{ ...state, resumeAt: position || state.resumeAt }];
      const isAtStart = !state.isMoved && !status.scrubbing && status.currentTime < BEGINNING;
      const [next, ...effects] = position && isAtStart ? jumpTo(position) : [state];
      // The first seconds have not been told.
      return [next, ...effects, ...report(next.status.currentTime, next.status)];
    }
    case 'sourceChanged':
      // In full screen, the same film can go on with a new address.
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
          // A stream that has broken off goes on there.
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
      // Without a duration, it is still about the episode before.
      if (status.scrubbing || !status.duration || isOnItsWay(position)) return [state];
      const loading = status.loading && position === status.currentTime;
      // A TV is further than a phone that stands still, and what has ended tells so itself.
      const isWatched = !status.paused && position < status.duration;
      return [
        after({ currentTime: position, playableDuration, loading, seeking: false }),
        ...(isWatched ? reportMinute(position) : []),
      ];
    }
    case 'seekDone':
      // A paused video makes no progress that could end the waiting.
      return status.scrubbing
        ? [state]
        : [after({ currentTime: event.position, seeking: false, loading: false })];
    case 'buffering': {
      // After a jump to the end Android waits for more, and there is none.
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
      // The connection may be gone for good, and with it the moment to tell how far the person has come.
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
        Math.abs(resumeAt - renewed.position) < SOUND_AFTER &&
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
        : [after({ loading: true }, { isAwaited: false, loads: state.loads + 1 })];
    case 'streamRenewed':
      if (state.isAwaited !== 'stream') return [state];
      return [after({}, { isAwaited: false, loads: state.loads + 1 })];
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
        ? [after({ controls: false }, { ...noTimer, isHeld: false })]
        : [after({ controls: true }, { ...moreTime, isHeld: event.isWithoutFinger })];
    case 'controlsReached':
      return [after({ controls: true }, { ...(!status.controls && moreTime), isHeld: true })];
    case 'controlsLeft':
      // The panel at the end takes the focus from whoever needs time for it.
      return [{ ...state, isHeld: state.isHeld && state.isEndPanelShown }];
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
      // Where it stands already, nothing comes that could end the waiting.
      return jumpTo(position, { loading: !status.ended && position > status.playableDuration });
    }
    // The video waits while somebody chooses.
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
      // A second tap would skip an episode.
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
        // What has been watched to its end has been told already.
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
      // The host leaves full screen for it, and what comes next is no longer about this title.
      return [playerAtStart, watched(true), { do: 'playSuggestion', title: event.title }];
    case 'leavePressed': {
      if (!isFullScreen) return [state];
      // Before the video has loaded there is nothing to tell, and the old resume point stands.
      const hasLoaded = status.duration > 0;
      return [
        playerAtStart,
        watched(true),
        { do: 'leaveFullScreen' },
        ...(hasLoaded
          ? [{ do: 'report', position: status.currentTime, status, isLeaving: true } as const]
          : []),
      ];
    }

    case 'hideTimeOver':
      // Whoever comes back to a video that stands still looks for the way to go on.
      return [status.paused || isStuck ? state : after({ controls: false }, noTimer)];
    case 'receiverReady':
      return status.duration ? [state, { do: 'cast', position: status.currentTime }] : [state];
    case 'receiverFound': {
      const { position } = event;
      if (!isFullScreen || !status.duration) return [state];
      return [
        after({ paused: true, controls: true, currentTime: position, seeking: true }, { wish: 'wait' }),
        { do: 'seek', position, tolerance: CLOSE_ENOUGH },
        // Somebody can have paused it by the TV's own remote. While the phone waits, nobody has asked it to go on.
        ...(status.paused ? [] : [{ do: 'resumeOnReceiver' } as const]),
      ];
    }
    case 'receiverProgressed': {
      // Until the TV has taken over, the phone plays as well. Later it may still tell of the episode before.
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
      // Nobody who is in the background need ever come back.
      if (!isFullScreen || !event.isInBackground) return [next];
      return [next, watched(false), ...(status.duration ? report(status.currentTime, news) : [])];
    }
  }
}

/** The whole seconds of a resume point; 0 for none. */
export function resumeSeconds(point?: { progress: number } | number): number {
  const seconds = typeof point === 'number' ? point : (point?.progress ?? 0);
  return Math.trunc(seconds) || 0;
}
