import type { PlaybackStatus } from '../playerTypes';

export type PlayerState = {
  status: PlaybackStatus;
  isFullScreen: boolean;
  /** Unlike `status.error`, this stays true if the video starts to load again. */
  isSourceUnplayable: boolean;
  /** What an interrupted stream needs before it continues at `resumeAt`: a connection, or a new stream. */
  waitingFor: false | 'connection' | 'stream';
  /**
   * Where and when the stream was last interrupted despite a connection. If the new one is soon interrupted there too,
   * playback fails.
   */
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

type PlayerStateChanges = Partial<Omit<PlayerState, 'status'>> & { status: Partial<PlaybackStatus> };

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

export const withChanges = (state: PlayerState, { status, ...changes }: PlayerStateChanges): PlayerState => ({
  ...state,
  ...changes,
  status: { ...state.status, ...status },
});

// Changes for the timer that hides the controls
export const restartTimer = (state: PlayerState) => ({ hideTimerId: state.hideTimerId + 1 });
export const stoppedTimer = { hideTimerId: 0 };
