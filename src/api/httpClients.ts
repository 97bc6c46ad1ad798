import { anything, type Shape } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { noteCaught } from '@/utils/caught';
import { API_APP_VERSION } from './appConfig';
import { authStorage } from './authStorage';
import {
  answerFor,
  bodyInShape,
  HttpError,
  plainRequest,
  type HttpResponse,
  type RequestOptions,
} from './plainRequest';

type HeaderRecord = Record<string, string>;

/** Requests to the paths of one server. The client's own headers win over those of a caller. */
function clientFor(base: string, ownHeaders: () => HeaderRecord | Promise<HeaderRecord>) {
  const url = (path: string) => `${base.replace(/\/$/, '')}/${path.replace(/^\//, '')}`;
  const prepared = async (options: RequestOptions = {}): Promise<RequestOptions> => {
    const headers = new Headers(options.headers);
    Object.entries(await ownHeaders()).forEach(([name, value]) => headers.set(name, value));
    return { ...options, headers };
  };
  return {
    get: async <Body>(path: string, options?: RequestOptions) =>
      plainRequest.get<Body>(url(path), await prepared(options)),
    delete: async <Body>(path: string, options?: RequestOptions) =>
      plainRequest.delete<Body>(url(path), await prepared(options)),
    post: async <Body>(path: string, data?: object, options?: RequestOptions) =>
      plainRequest.post<Body>(url(path), data, await prepared(options)),
    put: async <Body>(path: string, data?: object, options?: RequestOptions) =>
      plainRequest.put<Body>(url(path), data, await prepared(options)),
  };
}

/** The credential by which the content API knows the app itself. */
export const appAuthorization = `Bearer ${config.MOBILE_SECRET_KEY}`;

export const contentApiClient = clientFor(config.APP_API_URL, async () => {
  const clientId = await authStorage.getClientID();
  return {
    Authorization: appAuthorization,
    auth: await authStorage.getAuthToken(),
    unique_id: deviceInfo.uniqueId(),
    device_id: deviceInfo.uniqueId(),
    deviceType: platformName(),
    appVersion: API_APP_VERSION,
    user_id: clientId,
    client_id: clientId,
  };
});

export const searchApiClient = clientFor(`${config.RECOMMENDATION_API_URL}/api`, () => ({
  Authorization: appAuthorization,
}));

/** What every call of a server comes to. It never rejects: without `data` the call has failed. */
export type ApiResult<Body> = {
  data?: HttpResponse<Body>;
  /** Null after a success. */
  error: object | null;
  /** Why the call has failed. */
  syserror: HttpError | null;
};

/** The server has answered, but nothing that the app can read. */
export const isUnreadable = ({ syserror }: ApiResult<unknown>): boolean => syserror?.response?.status === 200;

/** Runs one request of the content API. An answer whose body is not of the expected shape counts as a failure. */
export async function callApi<Body>(
  request: () => Promise<HttpResponse<unknown>>,
  shape: Shape<Body> = anything as Shape<Body>,
): Promise<ApiResult<Body>> {
  try {
    const answer = await answerFor(shape, request());
    return { data: { ...answer, data: bodyInShape(shape, answer) }, error: null, syserror: null };
  } catch (reason) {
    return { data: undefined, error: {}, syserror: asHttpError(reason) };
  }
}

/** A call can also fail without the server, for example when the stored sign-in cannot be read. */
export function asHttpError(reason: unknown): HttpError {
  noteCaught(reason);
  return reason instanceof HttpError ? reason : new HttpError('The call failed on this phone');
}
