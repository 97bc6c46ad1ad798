import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type {
  SubtitleFile,
  TrackChoice,
  LoadedVideo,
  VideoProtection,
  MediaTrack,
} from '@/platform/video/VideoSurface';

/** What a player needs to play a stream. `token` and `kid` are only for the licence server. */
export type VideoMeta = {
  /** The title or episode itself, played in full screen. */
  url?: string;
  /** Played inline. */
  trailerUrl?: string;
  posterUrl?: string;
  strimzoId?: string;

  drm?: VideoProtection['kind'];
  licenseUrl?: string;
  certificateUrl?: string;
  token?: string;
  kid?: string;

  /** Subtitle files that are separate from the stream. */
  subtitles?: SubtitleFile[];
  /** The loaded stream's own tracks, from `onVideoLoad`. */
  implicitSubtitles?: MediaTrack[];
  audioTracks?: MediaTrack[];
  selectedSubtitle?: TrackChoice;
  selectedAudio?: TrackChoice;
};

/** In seconds. */
export type ResumeProgress = { progress: number; duration: number };

export type PlaybackStatus = {
  paused: boolean;
  /** Whether a spinner replaces the play control. */
  loading: boolean;
  /** Whether the controls are visible. */
  controls: boolean;
  /** Whether the user is dragging the seek bar. */
  scrubbing: boolean;
  seeking: boolean;
  error: boolean;
  /** Whether the server has accepted an error report. If so, later errors aren't reported. */
  errorReported: boolean;
  /** In seconds, like `playableDuration` and `duration`. */
  currentTime: number;
  /** The end of the buffered part. */
  playableDuration: number;
  duration: number;
  ended: boolean;
};

export type ProgressReport = {
  position: number;
  /** All fields, or only those that have changed. */
  status: Partial<PlaybackStatus>;
  /** Set if playback stops: full screen closes, the next episode is requested, or the stream is interrupted. */
  isStopping?: true;
};

export type VideoPlayerHandle = {
  /** Pauses if true, plays if false. Doesn't report progress. */
  onPlayPause(paused: boolean): void;
  /** Jumps to a resume point that arrives late (0 for none), unless the user has seeked or watched for a while. */
  resumeFrom(position: number): void;
};

export type VideoPlayerProps = {
  uri?: string;
  videoMeta?: VideoMeta;
  /** Whether the host, which renders the player, is still waiting for the source. */
  isLoading?: boolean;

  /**
   * Plays the title itself instead of its trailer, over the whole window. If the player starts out in full screen, it
   * rotates the phone. Otherwise, the host does.
   */
  isFullScreen?: boolean;
  /** Called to leave full screen. */
  onFullScreen?: () => void;

  /** Where to start in full screen: a resume point, or a position in seconds. */
  progressData?: ResumeProgress | number;
  trailerAutoPlay?: boolean;

  data?: TitleRecord | null;
  /** The `where_to_watch` entry that is played. */
  provider?: WhereToWatchEntry | null;
  title?: string;
  /** Such as "Season 2 : Episode 10". */
  episodeLabel?: string;
  /** Whether the title is a single video, not a series. Only matters in full screen. */
  isMovie?: boolean;
  isLastEpisode?: boolean;

  onProgress?: (progress: ProgressReport) => void;
  onVideoLoad?: (video: LoadedVideo) => void;
  onEnd?: () => void;
  onTrailerPlayingChange?: (isPlaying: boolean) => void;
  /** Called when the video can't be played. In full screen, the player also shows a message. */
  onError?: () => void;
  /** Requests the stream from the partner again. Resolves to true if there is a new one. */
  renewStream?: () => Promise<boolean>;
  /** Called to show the `TrackPickerSheet`. The player is paused until the host calls `onPlayPause(false)`. */
  onPressLanguage?: () => void;
  onPressNextEpisode?: () => void;
  onPressPlayNextSuggestionMovie?: (title: TitleRecord) => void;

  /** Where the user came from, for analytics. */
  source?: string;
  sectionTitle?: string;
  sourceWidget?: string;
};
