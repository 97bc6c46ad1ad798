import { anything, type Shape } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { logIfBug } from '@/utils/caughtErrors';
import { API_APP_VERSION } from './appConfig';
import { authStorage } from './authStorage';
import {
  getResponseOrEmpty,
  parseBody,
  HttpError,
  httpRequest,
  type HttpResponse,
  type RequestOptions,
} from './httpRequest';

type HeaderRecord = Record<string, string>;

/** A client for one server. Its own headers override those of callers. */
function createClient(baseUrl: string, getClientHeaders: () => HeaderRecord | Promise<HeaderRecord>) {
  const getFullUrl = (path: string) => `${baseUrl.replace(/\/$/, '')}/${path.replace(/^\//, '')}`;
  const addClientHeaders = async (options: RequestOptions = {}): Promise<RequestOptions> => {
    const headers = new Headers(options.headers);
    Object.entries(await getClientHeaders()).forEach(([name, value]) => headers.set(name, value));
    return { ...options, headers };
  };
  return {
    get: async <Body>(path: string, options?: RequestOptions) =>
      httpRequest.get<Body>(getFullUrl(path), await addClientHeaders(options)),
    delete: async <Body>(path: string, options?: RequestOptions) =>
      httpRequest.delete<Body>(getFullUrl(path), await addClientHeaders(options)),
    post: async <Body>(path: string, data?: object, options?: RequestOptions) =>
      httpRequest.post<Body>(getFullUrl(path), data, await addClientHeaders(options)),
    put: async <Body>(path: string, data?: object, options?: RequestOptions) =>
      httpRequest.put<Body>(getFullUrl(path), data, await addClientHeaders(options)),
  };
}

/** Identifies the app itself, not the user, to the content and search APIs. */
export const appAuthorization = `Bearer ${config.MOBILE_SECRET_KEY}`;

export const contentApiClient = createClient(config.APP_API_URL, async () => {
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

export const searchApiClient = createClient(`${config.RECOMMENDATION_API_URL}/api`, () => ({
  Authorization: appAuthorization,
}));

/** The result of an API call. Failed calls resolve too, but without `data`. */
export type ApiResult<Body> = {
  data?: HttpResponse<Body>;
  /** Null after a success. */
  error: object | null;
  /** Why the call failed. */
  syserror: HttpError | null;
};

/** Whether the server sent a response that the app can't read. */
export const isUnreadable = ({ syserror }: ApiResult<unknown>): boolean => syserror?.response?.status === 200;

/** Runs an API request. A response body that doesn't fit the expected shape is treated as a failure. */
export async function callApi<Body>(
  request: () => Promise<HttpResponse<unknown>>,
  shape: Shape<Body> = anything as Shape<Body>,
): Promise<ApiResult<Body>> {
  try {
    const response = await getResponseOrEmpty(shape, request());
    return { data: { ...response, data: parseBody(shape, response) }, error: null, syserror: null };
  } catch (reason) {
    return { data: undefined, error: {}, syserror: toHttpError(reason) };
  }
}

/** Converts any error to an `HttpError`, even one from the phone itself, and logs it if it's a bug. */
export function toHttpError(reason: unknown): HttpError {
  logIfBug(reason);
  return reason instanceof HttpError ? reason : new HttpError('The call failed on this phone');
}
