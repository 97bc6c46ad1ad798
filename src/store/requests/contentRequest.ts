import { appAuthorization } from '@/api/httpClients';
import { getResponseOrEmpty, httpRequest, type HttpResponse } from '@/api/httpRequest';
import { parseFromServer, type Shape } from '@/constants/shapes';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import type { QueryParams } from '@/utils/buildUrl';

type HeaderRecord = Record<string, string>;

export const appHeaders: HeaderRecord = {
  'Content-Type': 'application/json',
  Authorization: appAuthorization,
};

/** Identifies the device and, for requests about user data, the user. */
export const getDeviceHeaders = ({ auth = '', user_id = '', client_id = '' } = {}): HeaderRecord => ({
  ...appHeaders,
  auth,
  unique_id: deviceInfo.uniqueId(),
  device_id: deviceInfo.uniqueId(),
  deviceType: platformName(),
  user_id,
  client_id,
});

/** Sends requests to the content server with exactly the given headers. */
export const contentRequest = {
  get: <Body>(path: string, headers?: HeaderRecord, params?: QueryParams) =>
    httpRequest.get<Body>(config.APP_API_URL + path, { headers, params }),
  post: <Body>(path: string, data: object, headers: HeaderRecord) =>
    httpRequest.post<Body>(config.APP_API_URL + path, data, { headers }),
  delete: <Body>(path: string, headers: HeaderRecord) =>
    httpRequest.delete<Body>(config.APP_API_URL + path, { headers }),
};

/** Returns the response body, or undefined if it doesn't have the expected shape. */
export const getBodyIfValid = async <Body>(
  request: Promise<HttpResponse<unknown>>,
  shape: Shape<Body>,
): Promise<Body | undefined> => parseFromServer(shape, (await getResponseOrEmpty(shape, request)).data);
