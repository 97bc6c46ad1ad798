import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import type {
  SubtitleFile,
  TrackChoice,
  VideoLoad,
  VideoProtection,
  VideoTrack,
} from '@/platform/video/VideoSurface';

/** Everything about one stream that a player has to know. Token and key id belong to the licence server alone. */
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

  /** Files that come beside the stream. */
  subtitles?: SubtitleFile[];
  /** What the loaded stream has, see `onVideoLoad`. */
  implicitSubtitles?: VideoTrack[];
  audioTracks?: VideoTrack[];
  selectedSubtitle?: TrackChoice;
  selectedAudio?: TrackChoice;
};

/** Seconds. */
export type ResumeProgress = { progress: number; duration: number };

export type PlaybackStatus = {
  paused: boolean;
  /** A spinner takes the place of the play control. */
  loading: boolean;
  controls: boolean;
  /** A finger is on the seek bar. */
  scrubbing: boolean;
  /** The video is on its way to another moment. */
  seeking: boolean;
  error: boolean;
  errorReported: boolean;
  currentTime: number;
  playableDuration: number;
  duration: number;
  ended: boolean;
};

/** How far somebody has watched. */
export type WatchProgress = {
  position: number;
  /** What has changed: `paused` alone on pause and play, everything at the end. */
  status: Partial<PlaybackStatus>;
  /** Nobody watches from here on: full screen is left, the next episode is asked for, or the stream has broken off. */
  isLeaving?: true;
};

export type VideoPlayerHandle = {
  /** Pauses with true and plays with false. Reports nothing. */
  onPlayPause(paused: boolean): void;
  /** For a resume point, or 0, that comes when the video has begun at its start. Whoever has moved it is left there. */
  goOnAt(position: number): void;
};

export type VideoPlayerProps = {
  uri?: string;
  videoMeta?: VideoMeta;
  /** The host still waits for the source. */
  isLoading?: boolean;

  /** Plays the title itself instead of its trailer, over the whole window. The host turns the phone. */
  isFullScreen?: boolean;
  /** Full screen is to be left. */
  onFullScreen?: () => void;

  /** Where to start in full screen: a point, or seconds. */
  progressData?: ResumeProgress | number;
  trailerAutoPlay?: boolean;

  data?: TitleRecord | null;
  /** The offer that is played. */
  provider?: WhereToWatchEntry | null;
  title?: string;
  /** Such as "Season 2 : Episode 10". */
  episodeLabel?: string;
  /** Films, documentaries and short films; everything else has episodes. */
  isMovie?: boolean;
  isLastEpisode?: boolean;

  onProgress?: (progress: WatchProgress) => void;
  onVideoLoad?: (load: VideoLoad) => void;
  onEnd?: () => void;
  /** The trailer has begun to run, or stands still. */
  onTrailerState?: (isPlaying: boolean) => void;
  /** The video does not play. In full screen the player says so itself. */
  onError?: () => void;
  /** Asks the partner for the stream again. Answers whether `uri` is good now. */
  renewStream?: () => Promise<boolean>;
  /** Asks for the `TrackPickerSheet`. The player is paused until the host calls `onPlayPause(false)`. */
  onPressLanguage?: () => void;
  onPressNextEpisode?: () => void;
  onPressPlayNextSuggestionMovie?: (title: TitleRecord) => void;

  /** Where the person came from, for events. */
  source?: string;
  sectionTitle?: string;
  sourceWidget?: string;
};
