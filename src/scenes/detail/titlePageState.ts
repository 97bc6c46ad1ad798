import type { ResumeProgress, VideoMeta } from '@/components/player/playerTypes';
import type { EpisodeRecord, PlaybackSource, TitleRecord } from '@/constants/records';
import { getPlayerPreview } from './play/playerPreview';
import { groupEpisodesBySeason, isSingleVideo } from './play/episodes';
import type { Playability } from './play/playability';
import type { PartnerPlaybackOutcome, PlaybackRefusal } from './play/playbackAnswer';

/** The state of one page of a title. */
export type TitlePageState = Playability & {
  /** From the opener at first, and complete once `load` is `ready`. */
  titleData: TitleRecord;
  /** How loading the title went. If the server sent nothing, the page has the card's data (`cardOnly`) or an error. */
  loadStatus: 'waiting' | 'ready' | 'cardOnly' | 'failed';
  /** The title has left the catalogue, so retrying won't help. */
  isGone: boolean;
  errorMessage: string;
  /** Null until loaded. */
  similarTitles: TitleRecord[] | null;

  /** In viewing order. */
  orderedEpisodes: EpisodeRecord[];
  /** IDs of episodes that the service already shows before their air date. */
  earlyEpisodeIds: string[];
  /** The episode that Play and Resume stand for. */
  episodeIndex: number;
  /** The YouTube ID of a free episode, which plays in place of the trailer. */
  episodeYoutubeId: string | null;
  /** YouTube only plays the free video on its own site, or has removed it. */
  isVideoRefused: boolean;

  /**
   * The server hasn't sent the resume point yet. Play asks again. A video that then starts at 0 jumps there when it
   * arrives.
   */
  isResumePointUnknown: boolean;
  /** Where the user stopped watching. If set, Resume replaces Play. */
  resumePoint?: ResumeProgress;

  /** What plays: the title or, identified by `strimzoId`, one of its episodes. */
  videoMeta: VideoMeta;
  /** Set when the partner's own app or site plays the title. */
  partnerLinks: PlaybackSource[] | null;
  /** Why the last request for a stream failed. */
  refusal: PlaybackRefusal | null;
  isPlayerDataLoading: boolean;
  /** The user has pressed Play, and is waiting for the stream or watching it. */
  isPlayRequested: boolean;
  /** The video at the top of the page is playing, not just ready. */
  isTrailerRunning: boolean;

  isFullScreen: boolean;
  trailerAutoPlay: boolean;
  /** A YouTube video has been started. */
  isVisiblePlayer: boolean;
};

export type TitlePageEvent =
  | { type: 'otherTitleOpened'; title: TitleRecord }
  | { type: 'loadStarted' }
  | { type: 'titleArrived'; title: TitleRecord }
  | { type: 'nothingArrived'; isGone?: boolean }
  | { type: 'loadFailed'; message: string }
  | { type: 'similarArrived'; titles: TitleRecord[] }
  | { type: 'playabilityKnown'; playability: Playability }
  | { type: 'resumePointRequested' }
  | { type: 'resumePointKnown'; point?: ResumeProgress; episodeIndex?: number }
  | { type: 'earlyEpisodeFound'; id: string }
  | { type: 'playbackRequested' }
  | { type: 'playbackAnswered'; outcome: PartnerPlaybackOutcome; strimzoId: string }
  | { type: 'partnerTrailerFound'; url?: string }
  | { type: 'playPressed' }
  /** The wait for Play is over: it was refused or opened elsewhere, or the user has left. */
  | { type: 'waitEnded' }
  | { type: 'episodeChosen'; index: number }
  | { type: 'youTubeEpisodeChosen'; videoId: string }
  | { type: 'tracksChosen'; tracks: Partial<VideoMeta> }
  | { type: 'fullScreenToggled' }
  | { type: 'trailersAllowed'; areAllowed: boolean }
  | { type: 'youTubeStateChanged'; isPlaying: boolean }
  | { type: 'youTubeReady' }
  | { type: 'youTubeRefused' }
  /** In the app's own player. */
  | { type: 'trailerStateChanged'; isPlaying: boolean };

export const createTitlePageState = (title: TitleRecord = {}): TitlePageState => ({
  titleData: title,
  loadStatus: 'waiting',
  isGone: false,
  errorMessage: '',
  similarTitles: null,

  access: null,
  plansToBuy: null,
  needsSignIn: null,

  orderedEpisodes: [],
  earlyEpisodeIds: [],
  episodeIndex: 0,
  episodeYoutubeId: null,
  isVideoRefused: false,
  isResumePointUnknown: false,

  videoMeta: getPlayerPreview(title),
  partnerLinks: null,
  refusal: null,
  isPlayerDataLoading: false,
  isPlayRequested: false,
  isTrailerRunning: false,

  isFullScreen: false,
  trailerAutoPlay: false,
  isVisiblePlayer: false,
});

export function titlePageReducer(state: TitlePageState, event: TitlePageEvent): TitlePageState {
  switch (event.type) {
    case 'otherTitleOpened':
      return { ...createTitlePageState(event.title), trailerAutoPlay: state.trailerAutoPlay };
    case 'loadStarted':
      return state.loadStatus === 'waiting' ? state : { ...state, loadStatus: 'waiting' };
    case 'titleArrived': {
      const { title } = event;
      return {
        ...state,
        titleData: title,
        loadStatus: 'ready',
        orderedEpisodes: isSingleVideo(title) ? [] : groupEpisodesBySeason(title.episodes),
        videoMeta: { ...state.videoMeta, ...getPlayerPreview(title) },
      };
    }
    case 'nothingArrived':
      // The card's data is still worth showing. Without a name, the page would stay blank.
      return { ...state, loadStatus: state.titleData.name ? 'cardOnly' : 'failed', isGone: !!event.isGone };
    case 'loadFailed':
      return { ...state, loadStatus: 'failed', isGone: false, errorMessage: event.message };
    case 'similarArrived':
      return { ...state, similarTitles: event.titles };

    case 'playabilityKnown':
      // Don't offer to resume a title that the user's plan leaves out.
      return {
        ...state,
        ...event.playability,
        resumePoint: event.playability.access === 'inPlan' ? state.resumePoint : undefined,
      };
    case 'resumePointRequested':
      return { ...state, isResumePointUnknown: true };
    case 'resumePointKnown': {
      const { point, episodeIndex = state.episodeIndex } = event;
      return { ...state, isResumePointUnknown: false, resumePoint: point, episodeIndex };
    }

    case 'earlyEpisodeFound':
      return { ...state, earlyEpisodeIds: [...state.earlyEpisodeIds, event.id] };
    case 'playbackRequested':
      return { ...state, isPlayerDataLoading: true };
    case 'playbackAnswered':
      return applyPlaybackAnswer({ ...state, isPlayerDataLoading: false }, event);
    case 'partnerTrailerFound':
      return { ...state, videoMeta: { ...state.videoMeta, trailerUrl: event.url } };

    case 'playPressed':
      return { ...state, isPlayRequested: true };
    case 'waitEnded':
      return { ...state, isPlayRequested: false };
    case 'episodeChosen': {
      const isSame = event.index === state.episodeIndex;
      return {
        ...state,
        episodeIndex: event.index,
        episodeYoutubeId: null,
        isResumePointUnknown: false,
        ...(!isSame && { resumePoint: undefined }),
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
        isTrailerRunning: false,
        // Users who return from the film don't want to hear its trailer.
        trailerAutoPlay: state.trailerAutoPlay && !state.isFullScreen,
      };
    case 'trailersAllowed':
      return { ...state, trailerAutoPlay: event.areAllowed };
    case 'youTubeStateChanged':
      return {
        ...state,
        isVisiblePlayer: true,
        isTrailerRunning: event.isPlaying,
        trailerAutoPlay: state.trailerAutoPlay || event.isPlaying,
      };
    case 'youTubeReady':
      return { ...state, isVisiblePlayer: false, isTrailerRunning: false };
    case 'youTubeRefused':
      return { ...state, isVideoRefused: true };
    case 'trailerStateChanged':
      return { ...state, isTrailerRunning: event.isPlaying };
  }
}

const DEFAULT_TRACKS: Partial<VideoMeta> = {
  selectedSubtitle: { type: 'disabled', value: null },
  selectedAudio: { type: 'system', value: null },
};

const tracksOf = ({ selectedSubtitle, selectedAudio, audioTracks, implicitSubtitles }: VideoMeta) => ({
  selectedSubtitle,
  selectedAudio,
  audioTracks,
  implicitSubtitles,
});

type PlaybackAnswer = Extract<TitlePageEvent, { type: 'playbackAnswered' }>;

/** Changes the stream together with the ID that its progress is reported for, so that the two always match. */
function applyPlaybackAnswer(state: TitlePageState, { outcome, strimzoId }: PlaybackAnswer): TitlePageState {
  switch (outcome.kind) {
    case 'signIn':
      return { ...state, needsSignIn: true };
    case 'refused': {
      const { message, isMaxDeviceReached } = outcome;
      // Keep the button, which says why when it is pressed.
      return {
        ...state,
        refusal: { message, isMaxDeviceReached },
        needsSignIn: state.needsSignIn ?? false,
      };
    }
    case 'links':
    case 'stream': {
      const { posterUrl, trailerUrl, ...former } = state.videoMeta;
      // If only the URL is new, keep the chosen subtitles and language.
      const tracks = former.strimzoId === strimzoId ? tracksOf(former) : DEFAULT_TRACKS;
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
