import type { ResumeProgress, VideoMeta } from '@/components/player/playerTypes';
import type { EpisodeRecord, PlaybackSource, TitleRecord } from '@/constants/records';
import { getPlayerPreview } from './play/playerPreview';
import { groupEpisodesBySeason, isSingleVideo } from './play/episodes';
import type { Playability } from './play/playability';
import type { PartnerPlaybackOutcome, PlaybackRefusal } from './play/playbackOutcome';

export type TitlePageState = Playability & {
  /** The card's data at first, and the server's complete record once `loadStatus` is `loaded`. */
  titleData: TitleRecord;
  /** `cardOnly`: the server has sent no usable title, so the page only shows the card's data. */
  loadStatus: 'loading' | 'loaded' | 'cardOnly' | 'failed';
  /** The server doesn't have the title, so retrying won't help. */
  isNotFound: boolean;
  errorMessage: string;
  /** Null until loaded. */
  similarTitles: TitleRecord[] | null;

  /** In viewing order. Empty for a title that is a single video. */
  orderedEpisodes: EpisodeRecord[];
  /** IDs of episodes that the partner has released before their air date. */
  earlyEpisodeIds: string[];
  /** The episode that Play or Resume starts. */
  episodeIndex: number;
  /** The YouTube ID of a free episode, which plays in place of the trailer. */
  episodeYoutubeId: string | null;
  /** A YouTube video on this page has failed, so the free video is no longer offered here. */
  hasYouTubeFailed: boolean;

  /** The requested resume point hasn't arrived yet. When it does, a video that has only just started jumps to it. */
  isResumePointPending: boolean;
  /** Where the user stopped watching. If set, Resume replaces Play. */
  resumePoint?: ResumeProgress;

  /** What the player shows: the trailer and, in full screen, the title or episode that `strimzoId` identifies. */
  videoMeta: VideoMeta;
  /** Set when the partner's own app or site plays the title. */
  partnerLinks: PlaybackSource[] | null;
  /** The partner's latest refusal. Cleared when it sends a stream or links. */
  refusal: PlaybackRefusal | null;
  /** A request for a stream is in flight. */
  isPlayerDataLoading: boolean;
  /** The user has tapped Play or an episode, and is waiting for the stream or watching it. */
  isPlayRequested: boolean;
  /** The trailer or free video at the top of the page is playing, not just ready. */
  isInlineVideoPlaying: boolean;

  isFullScreen: boolean;
  trailerAutoPlay: boolean;
  /** A YouTube video has been started. */
  isVisiblePlayer: boolean;
};

export type TitlePageEvent =
  | { type: 'titleSwitched'; title: TitleRecord }
  | { type: 'loadStarted' }
  | { type: 'titleArrived'; title: TitleRecord }
  | { type: 'titleMissing'; isNotFound?: boolean }
  | { type: 'loadFailed'; message: string }
  | { type: 'similarTitlesArrived'; titles: TitleRecord[] }
  | { type: 'playabilityUpdated'; playability: Playability }
  | { type: 'resumePointRequested' }
  | { type: 'resumePointUpdated'; point?: ResumeProgress; episodeIndex?: number }
  | { type: 'earlyEpisodeFound'; id: string }
  | { type: 'streamRequested' }
  | { type: 'playbackOutcomeArrived'; outcome: PartnerPlaybackOutcome; strimzoId: string }
  | { type: 'partnerTrailerFound'; url?: string }
  | { type: 'playPressed' }
  /**
   * The page no longer has to start a video: playback was refused, or continues in another app, on a website, or on
   * YouTube at the top of this page. Also sent when the user leaves the page.
   */
  | { type: 'playRequestEnded' }
  | { type: 'episodeChosen'; index: number }
  | { type: 'youTubeEpisodeChosen'; videoId: string }
  | { type: 'tracksChosen'; tracks: Partial<VideoMeta> }
  | { type: 'fullScreenToggled' }
  | { type: 'trailerAutoPlayChanged'; isAllowed: boolean }
  | { type: 'youTubeStateChanged'; isPlaying: boolean }
  | { type: 'youTubeReady' }
  | { type: 'youTubeFailed' }
  /** A trailer has started or stopped playing in the app's own player. */
  | { type: 'trailerStateChanged'; isPlaying: boolean };

export const createTitlePageState = (title: TitleRecord = {}): TitlePageState => ({
  titleData: title,
  loadStatus: 'loading',
  isNotFound: false,
  errorMessage: '',
  similarTitles: null,

  access: null,
  plansToBuy: null,
  needsSignIn: null,

  orderedEpisodes: [],
  earlyEpisodeIds: [],
  episodeIndex: 0,
  episodeYoutubeId: null,
  hasYouTubeFailed: false,
  isResumePointPending: false,

  videoMeta: getPlayerPreview(title),
  partnerLinks: null,
  refusal: null,
  isPlayerDataLoading: false,
  isPlayRequested: false,
  isInlineVideoPlaying: false,

  isFullScreen: false,
  trailerAutoPlay: false,
  isVisiblePlayer: false,
});

export function titlePageReducer(state: TitlePageState, event: TitlePageEvent): TitlePageState {
  switch (event.type) {
    case 'titleSwitched':
      return { ...createTitlePageState(event.title), trailerAutoPlay: state.trailerAutoPlay };
    case 'loadStarted':
      return state.loadStatus === 'loading' ? state : { ...state, loadStatus: 'loading' };
    case 'titleArrived': {
      const { title } = event;
      return {
        ...state,
        titleData: title,
        loadStatus: 'loaded',
        orderedEpisodes: isSingleVideo(title) ? [] : groupEpisodesBySeason(title.episodes),
        videoMeta: { ...state.videoMeta, ...getPlayerPreview(title) },
      };
    }
    case 'titleMissing':
      // The card's data is still worth showing, unless it has no name. The page would then be blank, so show an error.
      return {
        ...state,
        loadStatus: state.titleData.name ? 'cardOnly' : 'failed',
        isNotFound: !!event.isNotFound,
      };
    case 'loadFailed':
      return { ...state, loadStatus: 'failed', isNotFound: false, errorMessage: event.message };
    case 'similarTitlesArrived':
      return { ...state, similarTitles: event.titles };

    case 'playabilityUpdated':
      // Don't offer to resume a title that the user's plan doesn't include.
      return {
        ...state,
        ...event.playability,
        resumePoint: event.playability.access === 'inPlan' ? state.resumePoint : undefined,
      };
    case 'resumePointRequested':
      return { ...state, isResumePointPending: true };
    case 'resumePointUpdated': {
      const { point, episodeIndex = state.episodeIndex } = event;
      return { ...state, isResumePointPending: false, resumePoint: point, episodeIndex };
    }

    case 'earlyEpisodeFound':
      return { ...state, earlyEpisodeIds: [...state.earlyEpisodeIds, event.id] };
    case 'streamRequested':
      return { ...state, isPlayerDataLoading: true };
    case 'playbackOutcomeArrived':
      return applyPlaybackOutcome({ ...state, isPlayerDataLoading: false }, event);
    case 'partnerTrailerFound':
      return { ...state, videoMeta: { ...state.videoMeta, trailerUrl: event.url } };

    case 'playPressed':
      return { ...state, isPlayRequested: true };
    case 'playRequestEnded':
      return { ...state, isPlayRequested: false };
    case 'episodeChosen': {
      const isCurrentEpisode = event.index === state.episodeIndex;
      return {
        ...state,
        episodeIndex: event.index,
        episodeYoutubeId: null,
        isResumePointPending: false,
        ...(!isCurrentEpisode && { resumePoint: undefined }),
      };
    }
    case 'youTubeEpisodeChosen':
      return { ...state, episodeYoutubeId: event.videoId, trailerAutoPlay: true };
    case 'tracksChosen':
      return { ...state, videoMeta: { ...state.videoMeta, ...event.tracks } };
    case 'fullScreenToggled':
      return {
        ...state,
        isFullScreen: !state.isFullScreen,
        isPlayRequested: !state.isFullScreen,
        isInlineVideoPlaying: false,
        // Don't play the trailer when the user returns from the film.
        trailerAutoPlay: state.trailerAutoPlay && !state.isFullScreen,
      };
    case 'trailerAutoPlayChanged':
      return { ...state, trailerAutoPlay: event.isAllowed };
    case 'youTubeStateChanged':
      return {
        ...state,
        isVisiblePlayer: true,
        isInlineVideoPlaying: event.isPlaying,
        trailerAutoPlay: state.trailerAutoPlay || event.isPlaying,
      };
    case 'youTubeReady':
      return { ...state, isVisiblePlayer: false, isInlineVideoPlaying: false };
    case 'youTubeFailed':
      return { ...state, hasYouTubeFailed: true };
    case 'trailerStateChanged':
      return { ...state, isInlineVideoPlaying: event.isPlaying };
  }
}

const DEFAULT_TRACKS: Partial<VideoMeta> = {
  selectedSubtitle: { type: 'disabled', value: null },
  selectedAudio: { type: 'system', value: null },
};

const pickTracks = ({ selectedSubtitle, selectedAudio, audioTracks, implicitSubtitles }: VideoMeta) => ({
  selectedSubtitle,
  selectedAudio,
  audioTracks,
  implicitSubtitles,
});

type PlaybackOutcomeEvent = Extract<TitlePageEvent, { type: 'playbackOutcomeArrived' }>;

/** Updates the stream together with the `strimzoId` in its progress reports, so that the two always match. */
function applyPlaybackOutcome(
  state: TitlePageState,
  { outcome, strimzoId }: PlaybackOutcomeEvent,
): TitlePageState {
  switch (outcome.kind) {
    case 'signIn':
      return { ...state, needsSignIn: true };
    case 'refused': {
      const { message, isMaxDeviceReached } = outcome;
      // Keep the Play button. A tap on it shows the reason.
      return {
        ...state,
        refusal: { message, isMaxDeviceReached },
        needsSignIn: state.needsSignIn ?? false,
      };
    }
    case 'links':
    case 'stream': {
      const { posterUrl, trailerUrl, ...previousMeta } = state.videoMeta;
      // If this is a new URL for the same video, keep the chosen subtitles and language.
      const tracks = previousMeta.strimzoId === strimzoId ? pickTracks(previousMeta) : DEFAULT_TRACKS;
      return {
        ...state,
        refusal: null,
        needsSignIn: false,
        partnerLinks: outcome.kind === 'links' ? outcome.links : null,
        videoMeta: {
          posterUrl,
          trailerUrl,
          strimzoId,
          ...tracks,
          ...(outcome.kind === 'stream' && outcome.source),
        },
      };
    }
  }
}
