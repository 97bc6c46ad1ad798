import { appConfig } from '@/api/appConfig';
import { authStorage } from '@/api/authStorage';
import { appAuthorization } from '@/api/httpClients';
import { parseBody, getBodyEvenIfRefused, HttpError, type HttpResponse } from '@/api/plainRequest';
import { CONTENT, CONTENT_TYPE } from '@/constants/contentTypes';
import {
  paged,
  playbackResponse,
  titleRecord,
  type TitleRecord,
  type WhereToWatchEntry,
} from '@/constants/records';
import {
  listOf,
  number,
  parseFromServer,
  record,
  text,
  textOrNumber,
  type ValueOf,
} from '@/constants/shapes';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { logIfBug } from '@/utils/caughtErrors';
import { SUBSCRIPTION_OTTS } from '@/utils/knownServices';
import { parseClientId } from '@/utils/clientId';
import { encodeUrl } from '@/utils/encode';
import { randomId } from '@/utils/randomId';
import { ACTION_TYPES } from '../actionTypes';
import { appHeaders, bodyOf, contentRequest, deviceHeaders } from './contentRequest';
import type { StoreRequest } from './storeRequest';

/** With a `providerId` the title comes as that streaming service offers it. */
type TitleDetailRequest = { seoUrl: string; providerId?: string };

export type PlaybackRequest = {
  activeProvider?: WhereToWatchEntry;
  strimzoId: string;
  contentType: string;
  clientId: string;
  country: string;
};

type MediaProgressRequest = { data: TitleRecord; clientId: string };
/** How far a title was watched, in seconds, and which episode of a series. */
const mediaProgressRecord = record({
  progress: textOrNumber,
  duration: number,
  content_type: text,
  strimzo_id: text,
});
export type MediaProgressRecord = ValueOf<typeof mediaProgressRecord>;
type SimilarTitlesRequest = { strimzo_id: string; type: string; limit: number };

/** Links also request series as films, so either kind may come back. */
const titleAnswer = record({ movies: listOf(titleRecord), shows: listOf(titleRecord) });

const fetchDetail = async (kind: 'show' | 'movie', { seoUrl, providerId }: TitleDetailRequest) => {
  const ofService = providerId ? encodeUrl`&provider_id=${providerId}` : '';
  const path = encodeUrl`v3.1/mobile/${kind}/seo/url?seoUrl=${seoUrl}` + ofService;
  return bodyOf(contentRequest.get(path, deviceHeaders()), titleAnswer);
};
const showDetailsApi = (request: TitleDetailRequest) => fetchDetail('show', request);
const movieDetailsApi = (request: TitleDetailRequest) => fetchDetail('movie', request);

const isShortForm = (contentType: string) =>
  contentType === CONTENT_TYPE.DOCUMENTARY || contentType === CONTENT_TYPE.SHORT_FILM;

const playbackHeaders = async ({ activeProvider, strimzoId, contentType }: PlaybackRequest) => {
  if (!activeProvider) throw new HttpError('Playback needs a streaming service');
  return {
    strimzo_id: strimzoId,
    provider: activeProvider.provider?._id ?? '',
    content_type: isShortForm(contentType) ? CONTENT_TYPE.MOVIE : contentType,
    auth: await authStorage.getAuthToken(),
  };
};

/** The player also reads refusals: their `message` says why the title can't be played. */
const videoPlayerApi = async (request: PlaybackRequest) => {
  try {
    const headers = {
      ...(await playbackHeaders(request)),
      device_type: platformName(),
      client_id: parseClientId(request.clientId),
      country: request.country,
    };
    return parseFromServer(
      playbackResponse,
      await getBodyEvenIfRefused(contentRequest.get<unknown>('v4.1/mobile/videoplayer/videoplayer', headers)),
    );
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
};

const trailerAnswer = record({ trailers: listOf(record({ video_url: text }, 'video_url')) });

/** Among films, only the partner's own have a trailer there. */
export const hasPartnerTrailer = ({ activeProvider, contentType }: PlaybackRequest): boolean =>
  isShortForm(contentType) ||
  (contentType === CONTENT_TYPE.MOVIE &&
    !!activeProvider?.provider?.name?.toLowerCase().includes(SUBSCRIPTION_OTTS.DOCUBAY));

const docubayTrailerApi = async (request: PlaybackRequest) => {
  if (!hasPartnerTrailer(request)) return undefined;
  try {
    const headers = { ...(await playbackHeaders(request)), Authorization: appAuthorization };
    return await bodyOf(contentRequest.get('v2.1/mobile/videoplayer/trailer', headers), trailerAnswer);
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
};

const progressPath = ({ content_type, strimzo_id, _id }: TitleRecord) => {
  if (!content_type) throw new HttpError('A title without a kind has no progress');
  return content_type === CONTENT_TYPE.MOVIE || content_type === CONTENT.SPORTS
    ? encodeUrl`v3.1/mobile/mediaprogress?strimzo_id=${strimzo_id}&randomId=${randomId()}`
    : encodeUrl`v3.1/mobile/mediaprogress/show-progress?randomId=${randomId()}&show_id=${_id}`;
};

/** Callers offer "Resume" if there is `data`, so a failure counts as an answer too, just without it. */
const mediaProgressApi = async ({
  data,
  clientId,
}: MediaProgressRequest): Promise<HttpResponse<MediaProgressRecord> | HttpError | undefined> => {
  try {
    const headers = {
      ...appHeaders,
      client_id: parseClientId(clientId),
      auth: await authStorage.getAuthToken(),
      device_id: deviceInfo.uniqueId(),
    };
    const answer = await contentRequest.get(progressPath(data), headers);
    return { ...answer, data: parseBody(mediaProgressRecord, answer) };
  } catch (reason) {
    logIfBug(reason);
    return reason instanceof HttpError ? reason : undefined;
  }
};

const similarTitlesApi = ({ strimzo_id, type, limit }: SimilarTitlesRequest, client_id: string) =>
  bodyOf(
    contentRequest.get(
      encodeUrl`v2.1/mobile/mediaprogress/similar?strimzo_id=${strimzo_id}&type=${type}&limit=${limit}`,
      { ...deviceHeaders({ client_id }), appVersion: appConfig.build.version },
    ),
    paged({ result: listOf(titleRecord) }),
  );

const wrapInData = (type: string) => (answer: unknown) => [{ type, payload: { data: answer } }];

export const titleRequests = {
  [ACTION_TYPES.INITIATE_FETCH_SHOW_DETAIL]: {
    ask: showDetailsApi,
    success: (body: unknown) => [{ type: ACTION_TYPES.FETCH_SHOW_DETAIL_SUCCESS, payload: body }],
    failure: { type: ACTION_TYPES.FETCH_SHOW_DETAIL_FAILURE },
  },
  [ACTION_TYPES.INITIATE_FETCH_MOVIE_DETAIL]: {
    ask: movieDetailsApi,
    success: wrapInData(ACTION_TYPES.FETCH_MOVIE_DETAIL_SUCCESS),
    failure: { type: ACTION_TYPES.FETCH_MOVIE_DETAIL_FAILURE },
  },
  [ACTION_TYPES.REQUEST_VIDEOPLAYER_DATA]: {
    ask: videoPlayerApi,
    success: wrapInData(ACTION_TYPES.RECEIVE_VIDEOPLAYER_DATA),
  },
  [ACTION_TYPES.REQUEST_DOCUBAY_DATA]: {
    ask: docubayTrailerApi,
    success: wrapInData(ACTION_TYPES.RECEIVE_DOCUBAY_DATA),
  },
  [ACTION_TYPES.REQUEST_MEDIAPROGRESS_DATA]: {
    ask: mediaProgressApi,
    success: wrapInData(ACTION_TYPES.RECEIVE_MEDIAPROGRESS_DATA),
  },
  [ACTION_TYPES.INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS]: {
    ask: similarTitlesApi,
    success: wrapInData(ACTION_TYPES.FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS),
    failure: { type: ACTION_TYPES.FETCH_SIMILAR_MOVIES_OR_SHOWS_FAILURE },
  },
} satisfies Record<string, StoreRequest>;
