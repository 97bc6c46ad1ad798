import { isRecord, parseFromServer, text as toText, type Shape } from '@/constants/shapes';
import { linkBodyToRequest, warnAboutNonJson } from '@/constants/unreadableResponses';
import { config } from '@/platform/config';
import {
  hasContentServerBeenUpSince,
  recordContentServerResponse,
  recordRetryAfter,
} from '@/platform/serverHealth';
import { logIfBug } from '@/utils/caughtErrors';
import { SECOND } from '@/utils/dates';
import { withQuery, type QueryParams } from '@/utils/buildUrl';
import { constUrls } from './constUrls';
import { getEffectiveStatus, GONE, UNAVAILABLE, AMBIGUOUS_REFUSAL } from './effectiveStatus';

export type HttpResponse<Body> = {
  /** The parsed JSON, or the plain text if it isn't JSON. "" if the response has no body. */
  data: Body;
  status: number;
  /** Keyed by lowercase name. */
  headers: Record<string, string>;
};

type ErrorBody = { status?: unknown; message?: unknown };

/**
 * A failed request. `response` is undefined if no usable one arrived. The error contains nothing from the request, so
 * it's safe to log.
 */
export class HttpError extends Error {
  constructor(
    message: string,
    readonly response?: HttpResponse<ErrorBody>,
  ) {
    super(message);
    this.name = 'HttpError';
  }
}

/**
 * Returns the status of a failed request: that of a refusal, 2xx if the response was unreadable, or undefined if no
 * server responded. Also logs bugs, because nearly all error handlers call this.
 */
export function getErrorStatus(error: unknown): number | undefined {
  logIfBug(error);
  return error instanceof HttpError ? error.response?.status : undefined;
}

/** Whether the server doesn't have the requested data. */
export const isNotFound = (error: unknown): boolean =>
  [404, GONE, AMBIGUOUS_REFUSAL].includes(getErrorStatus(error) ?? 0);

/**
 * Whether the server has refused the request, for example because of a wrong password, or has found nothing. Other
 * failures may be temporary, such as those of a busy server.
 */
export function isFinalFailure(error: unknown): boolean {
  const status = getErrorStatus(error) ?? 0;
  return status >= 400 && status < 500 && status !== 408 && status !== 429;
}

export function getRefusalMessage(error: unknown): string | undefined {
  const body: unknown = error instanceof HttpError ? error.response?.data : undefined;
  if (!isRecord(body)) return undefined;
  return toText(isRecord(body.message) ? body.message.text : body.message) || undefined;
}

export type RequestOptions = {
  params?: QueryParams;
  headers?: HeadersInit;
  /** The body of a DELETE. For POST and PUT, it's an argument of its own. */
  data?: object;
  /** Milliseconds until the request times out. It gets more time if a response has begun or the connection is slow. */
  timeout?: number;
  /**
   * For callers that only need to know whether the request succeeded. The body needn't be JSON. But if it reports a
   * refusal, the request fails, even if the body also has content.
   */
  isContentOptional?: boolean;
};

/** Users should soon find out that a server hangs. Without a timeout, phones would wait much longer, or forever. */
const DEFAULT_TIMEOUT = 10_000;
/** On slow mobile data, responses do arrive, but take longer than `DEFAULT_TIMEOUT`. */
const MAX_TIMEOUT = 60_000;
/** When money or an account is at stake, a late response is better than none. */
export const LONG_TIMEOUT = 30_000;

/**
 * A hanging server and a slow connection look the same. So after a timeout, requests get `MAX_TIMEOUT`, until a
 * response arrives within `DEFAULT_TIMEOUT`.
 */
let isConnectionSlow = false;

function recordServerHealth(url: string, { isUp, headers }: { isUp: boolean; headers?: Headers }): void {
  // `Retry-After` is either a number of seconds, or a time by the server's clock.
  const retryAfter = headers?.get('Retry-After') ?? '';
  const serverTime = Date.parse(headers?.get('Date') ?? '') || Date.now();
  recordRetryAfter(Number(retryAfter) * SECOND || Date.parse(retryAfter) - serverTime || 0);
  if (url.startsWith(config.APP_API_URL)) recordContentServerResponse({ isUp });
}

/** Refusals within this time share one health check. */
const HEALTH_CHECK_TTL = 3 * SECOND;
let lastHealthCheck = { at: -Infinity, result: Promise.resolve(true) };

/**
 * Checks whether the content server is down, because an `AMBIGUOUS_REFUSAL` may be a server error with status 200. The
 * server is up if it has responded without a server error since the request began, or passes the health check.
 */
async function checkIfServerDown(since: number): Promise<boolean> {
  if (hasContentServerBeenUpSince(since)) return false;
  const now = performance.now();
  if (now - lastHealthCheck.at > HEALTH_CHECK_TTL) {
    const headers = { Authorization: `Bearer ${config.MOBILE_SECRET_KEY}` };
    const healthCheck = httpRequest
      .get(constUrls.healthCheck, { headers, isContentOptional: true })
      .catch(logIfBug);
    lastHealthCheck = { at: now, result: healthCheck.then(() => hasContentServerBeenUpSince(now)) };
  }
  return !(await lastHealthCheck.result);
}

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

async function send<Body>(method: Method, url: string, options: RequestOptions): Promise<HttpResponse<Body>> {
  const { params, data, timeout = DEFAULT_TIMEOUT, isContentOptional = false } = options;
  const headers = new Headers(options.headers);
  if (data && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json');

  // Outside the `try`, because a bug here mustn't look like a lost connection.
  const fullUrl = withQuery(url, params);
  const requestBody = data && JSON.stringify(data);

  const abortController = new AbortController();
  const abortAfter = (ms: number) => setTimeout(() => abortController.abort(), ms);
  const startedAt = performance.now();
  let timer = abortAfter(isConnectionSlow ? MAX_TIMEOUT : timeout);
  let response: Response;
  let text: string;
  try {
    response = await fetch(fullUrl, { method, headers, body: requestBody, signal: abortController.signal });
    clearTimeout(timer);
    timer = abortAfter(MAX_TIMEOUT);
    text = await response.text();
    // Android resolves an aborted read with what has arrived so far.
    if (abortController.signal.aborted) throw abortController.signal.reason;
  } catch (_notReached) {
    recordServerHealth(url, { isUp: false });
    if (abortController.signal.aborted) isConnectionSlow = true;
    // Don't pass on the cause, which may quote a header or the URL.
    throw new HttpError(
      abortController.signal.aborted ? 'The server took too long' : 'The server cannot be reached',
    );
  } finally {
    clearTimeout(timer);
  }
  const { body, isJsonOrEmpty } = parseJson(text);
  const effectiveStatus = getEffectiveStatus(response.status, body, {
    isGet: method === 'GET',
    isContentOptional,
  });
  // The health check itself mustn't start another one.
  const mayBeOutage =
    effectiveStatus === AMBIGUOUS_REFUSAL &&
    url.startsWith(config.APP_API_URL) &&
    url !== constUrls.healthCheck;
  const status = mayBeOutage && (await checkIfServerDown(startedAt)) ? UNAVAILABLE : effectiveStatus;
  // An `AMBIGUOUS_REFUSAL` may be a server error that was sent with status 200.
  const hasServerFailed = status >= 500 || status === 429 || status === AMBIGUOUS_REFUSAL;
  // Read the headers only once, because phones create a new `Headers` object on each access.
  const { headers: responseHeaders } = response;
  recordServerHealth(url, { isUp: !hasServerFailed, headers: responseHeaders });
  if (performance.now() - startedAt < DEFAULT_TIMEOUT) isConnectionSlow = false;

  const result = { status, headers: Object.fromEntries(responseHeaders.entries()), data: body };
  if (__DEV__ && response.ok && !isJsonOrEmpty && (status === UNAVAILABLE || !isContentOptional))
    warnAboutNonJson(text, method, url);
  if (status >= 400) throw new HttpError(`The server refused with ${status}`, result);
  if (!isJsonOrEmpty && !isContentOptional)
    throw new HttpError('The server answered something else than JSON', result);
  if (__DEV__) linkBodyToRequest(body, method, url);
  return result;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the caller names the type that its server sends
function parseJson(text: string): { body: any; isJsonOrEmpty: boolean } {
  try {
    return { body: JSON.parse(text), isJsonOrEmpty: true };
  } catch (_notJson) {
    const isEmpty = !text.trim();
    return { body: isEmpty ? '' : text, isJsonOrEmpty: isEmpty };
  }
}

/** Sends requests to full URLs. Adds no headers except `Content-Type`. Failed requests reject with an `HttpError`. */
export const httpRequest = {
  get: <Body>(url: string, options: RequestOptions = {}) => send<Body>('GET', url, options),
  delete: <Body>(url: string, options: RequestOptions = {}) => send<Body>('DELETE', url, options),
  post: <Body>(url: string, data?: object, options: RequestOptions = {}) =>
    send<Body>('POST', url, { ...options, data }),
  put: <Body>(url: string, data?: object, options: RequestOptions = {}) =>
    send<Body>('PUT', url, { ...options, data }),
};

/** Returns the body of any response, even a refusal. Rejects if no server responded. */
export async function getBodyEvenIfFailed<Body>(request: Promise<HttpResponse<Body>>): Promise<Body> {
  try {
    return (await request).data;
  } catch (reason) {
    if (reason instanceof HttpError && reason.response) return reason.response.data as Body;
    throw reason;
  }
}

/**
 * Returns the entries of a page, or undefined if the first page has no list. A later page without a list counts as
 * empty, because some servers send no list after the last page.
 */
export const getPageEntries = <Entry>(list: Entry[] | undefined, page = 1): Entry[] | undefined =>
  list ?? (page > 1 ? [] : undefined);

/**
 * For requests that may find nothing, such as search results, plans or settings. Servers report this with a 404, an
 * empty body or `AMBIGUOUS_REFUSAL`. All of these resolve with `emptyBody` as the data, and keep their status.
 */
export async function emptyIfNotFound<Body>(
  request: Promise<HttpResponse<Body>>,
  emptyBody = {} as Body,
): Promise<HttpResponse<Body>> {
  try {
    const response = await request;
    return response.data === '' || response.data === null ? { ...response, data: emptyBody } : response;
  } catch (reason) {
    if (isNotFound(reason)) return { ...(reason as HttpError).response!, data: emptyBody };
    throw reason;
  }
}

/**
 * Returns the response, for `shape` to parse. "Not found" becomes the shape's empty body, if it has one. But for a list
 * that is never empty, an `AMBIGUOUS_REFUSAL` means that the server has failed, so this rejects.
 */
export async function getResponseOrEmpty(
  shape: Shape<unknown>,
  request: Promise<HttpResponse<unknown>>,
): Promise<HttpResponse<unknown>> {
  if (!shape.createEmptyBody) return request;
  const response = await emptyIfNotFound(request, shape.createEmptyBody());
  if (response.status === AMBIGUOUS_REFUSAL && shape.isNeverEmpty)
    throw new HttpError('The server cannot have nothing', { ...response, status: UNAVAILABLE, data: {} });
  return response;
}

/** Parses the body of a response. Throws an `HttpError` if it doesn't match the shape. */
export function parseBody<Body>(shape: Shape<Body>, response: HttpResponse<unknown>): Body {
  const body = parseFromServer(shape, response.data);
  if (body === undefined)
    throw new HttpError('The server answered something else than it was asked for', {
      ...response,
      data: {},
    });
  return body;
}

export const getBodyOrThrow = async <Body>(
  shape: Shape<Body>,
  request: Promise<HttpResponse<unknown>>,
): Promise<Body> => parseBody(shape, await getResponseOrEmpty(shape, request));
