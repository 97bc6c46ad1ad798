import { appConfig } from '@/api/appConfig';
import { authStorage } from '@/api/authStorage';
import { appAuthorization } from '@/api/httpClients';
import { parseBody, getBodyEvenIfFailed, HttpError, type HttpResponse } from '@/api/httpRequest';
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
import { buildUrl } from '@/utils/buildUrl';
import { randomId } from '@/utils/randomId';
import { ACTION_TYPES } from '../actionTypes';
import { appHeaders, getBodyIfValid, contentRequest, getDeviceHeaders } from './contentRequest';
import type { StoreRequest } from './storeRequest';

/** With a `providerId`, the server returns the title as that streaming service offers it. */
type TitleDetailRequest = { seoUrl: string; providerId?: string };

export type PlaybackRequest = {
  activeProvider?: WhereToWatchEntry;
  strimzoId: string;
  contentType: string;
  clientId: string;
  country: string;
};

type MediaProgressRequest = { data: TitleRecord; clientId: string };
/** How far the user has watched a title, in seconds. For a series, this also identifies the episode. */
const mediaProgressRecord = record({
  progress: textOrNumber,
  duration: number,
  content_type: text,
  strimzo_id: text,
});
export type MediaProgressRecord = ValueOf<typeof mediaProgressRecord>;
type SimilarTitlesRequest = { strimzo_id: string; type: string; limit: number };

/** Links may request a series as a film, so the response can contain either. */
const titleResponse = record({ movies: listOf(titleRecord), shows: listOf(titleRecord) });

const fetchTitleDetails = async (kind: 'show' | 'movie', { seoUrl, providerId }: TitleDetailRequest) => {
  const providerParam = providerId ? buildUrl`&provider_id=${providerId}` : '';
  const path = buildUrl`v3.1/mobile/${kind}/seo/url?seoUrl=${seoUrl}` + providerParam;
  return getBodyIfValid(contentRequest.get(path, getDeviceHeaders()), titleResponse);
};
const showDetailsApi = (request: TitleDetailRequest) => fetchTitleDetails('show', request);
const movieDetailsApi = (request: TitleDetailRequest) => fetchTitleDetails('movie', request);

const isDocumentaryOrShortFilm = (contentType: string) =>
  contentType === CONTENT_TYPE.DOCUMENTARY || contentType === CONTENT_TYPE.SHORT_FILM;

const getPlaybackHeaders = async ({ activeProvider, strimzoId, contentType }: PlaybackRequest) => {
  if (!activeProvider) throw new HttpError('Playback needs a streaming service');
  return {
    strimzo_id: strimzoId,
    provider: activeProvider.provider?._id ?? '',
    content_type: isDocumentaryOrShortFilm(contentType) ? CONTENT_TYPE.MOVIE : contentType,
    auth: await authStorage.getAuthToken(),
  };
};

/** The player also reads refusals: their `message` says why the title can't be played. */
const videoPlayerApi = async (request: PlaybackRequest) => {
  try {
    const headers = {
      ...(await getPlaybackHeaders(request)),
      device_type: platformName(),
      client_id: parseClientId(request.clientId),
      country: request.country,
    };
    return parseFromServer(
      playbackResponse,
      await getBodyEvenIfFailed(contentRequest.get<unknown>('v4.1/mobile/videoplayer/videoplayer', headers)),
    );
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
};

const trailerResponse = record({ trailers: listOf(record({ video_url: text }, 'video_url')) });

/** DocuBay has trailers for all documentaries and short films, and for the other films that it streams. */
export const hasDocubayTrailer = ({ activeProvider, contentType }: PlaybackRequest): boolean =>
  isDocumentaryOrShortFilm(contentType) ||
  (contentType === CONTENT_TYPE.MOVIE &&
    !!activeProvider?.provider?.name?.toLowerCase().includes(SUBSCRIPTION_OTTS.DOCUBAY));

const docubayTrailerApi = async (request: PlaybackRequest) => {
  if (!hasDocubayTrailer(request)) return undefined;
  try {
    const headers = { ...(await getPlaybackHeaders(request)), Authorization: appAuthorization };
    return await getBodyIfValid(
      contentRequest.get('v2.1/mobile/videoplayer/trailer', headers),
      trailerResponse,
    );
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
};

const getProgressPath = ({ content_type, strimzo_id, _id }: TitleRecord) => {
  if (!content_type) throw new HttpError('A title without a kind has no progress');
  return content_type === CONTENT_TYPE.MOVIE || content_type === CONTENT.SPORTS
    ? buildUrl`v3.1/mobile/mediaprogress?strimzo_id=${strimzo_id}&randomId=${randomId()}`
    : buildUrl`v3.1/mobile/mediaprogress/show-progress?randomId=${randomId()}&show_id=${_id}`;
};

/** A failed request resolves with its error, so that callers can tell "not started yet" from other failures. */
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
    const response = await contentRequest.get(getProgressPath(data), headers);
    return { ...response, data: parseBody(mediaProgressRecord, response) };
  } catch (error) {
    logIfBug(error);
    return error instanceof HttpError ? error : undefined;
  }
};

const similarTitlesApi = ({ strimzo_id, type, limit }: SimilarTitlesRequest, client_id: string) =>
  getBodyIfValid(
    contentRequest.get(
      buildUrl`v2.1/mobile/mediaprogress/similar?strimzo_id=${strimzo_id}&type=${type}&limit=${limit}`,
      { ...getDeviceHeaders({ client_id }), appVersion: appConfig.build.version },
    ),
    paged({ result: listOf(titleRecord) }),
  );

const createSuccessHandler = (type: string) => (response: unknown) => [{ type, payload: { data: response } }];

export const titleRequests = {
  [ACTION_TYPES.INITIATE_FETCH_SHOW_DETAIL]: {
    send: showDetailsApi,
    success: (body: unknown) => [{ type: ACTION_TYPES.FETCH_SHOW_DETAIL_SUCCESS, payload: body }],
    failure: { type: ACTION_TYPES.FETCH_SHOW_DETAIL_FAILURE },
  },
  [ACTION_TYPES.INITIATE_FETCH_MOVIE_DETAIL]: {
    send: movieDetailsApi,
    success: createSuccessHandler(ACTION_TYPES.FETCH_MOVIE_DETAIL_SUCCESS),
    failure: { type: ACTION_TYPES.FETCH_MOVIE_DETAIL_FAILURE },
  },
  [ACTION_TYPES.REQUEST_VIDEOPLAYER_DATA]: {
    send: videoPlayerApi,
    success: createSuccessHandler(ACTION_TYPES.RECEIVE_VIDEOPLAYER_DATA),
  },
  [ACTION_TYPES.REQUEST_DOCUBAY_DATA]: {
    send: docubayTrailerApi,
    success: createSuccessHandler(ACTION_TYPES.RECEIVE_DOCUBAY_DATA),
  },
  [ACTION_TYPES.REQUEST_MEDIAPROGRESS_DATA]: {
    send: mediaProgressApi,
    success: createSuccessHandler(ACTION_TYPES.RECEIVE_MEDIAPROGRESS_DATA),
  },
  [ACTION_TYPES.INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS]: {
    send: similarTitlesApi,
    success: createSuccessHandler(ACTION_TYPES.FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS),
    failure: { type: ACTION_TYPES.FETCH_SIMILAR_MOVIES_OR_SHOWS_FAILURE },
  },
} satisfies Record<string, StoreRequest>;
