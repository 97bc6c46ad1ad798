import { isRecord, parseFromServer, text as textOf, type Shape } from '@/constants/shapes';
import { trackRequest, warnNotJson } from '@/constants/unreadable';
import { config } from '@/platform/config';
import { hasServerAnswered, recordServerAnswer, recordRetryAfter } from '@/platform/serverHealth';
import { logIfBug } from '@/utils/caughtErrors';
import { SECOND } from '@/utils/dates';
import { withQuery, type QueryRecord } from '@/utils/encode';
import { constUrls } from './constUrls';
import { getEffectiveStatus, GONE, UNAVAILABLE, AMBIGUOUS_REFUSAL } from './effectiveStatus';

export type HttpResponse<Body> = {
  /** The parsed JSON, or the plain text if it isn't JSON. "" if the answer has no body. */
  data: Body;
  status: number;
  /** Keyed by lowercase name. */
  headers: Record<string, string>;
};

type ErrorBody = { status?: unknown; message?: unknown };

/**
 * A failed request. `response` is what the server answered, or undefined if no answer came. Contains nothing from the
 * request, so it's safe to log.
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
 * Returns the status of a refusal, or undefined if no server answered. Also reports coding errors, as nearly all error
 * handlers call this.
 */
export function refusalStatus(error: unknown): number | undefined {
  logIfBug(error);
  return error instanceof HttpError ? error.response?.status : undefined;
}

/** Whether the server doesn't have what was asked for: it refused, or `found` is empty. */
export const isNotFound = (refusal: unknown, found?: readonly unknown[]): boolean =>
  [404, GONE, AMBIGUOUS_REFUSAL].includes(refusalStatus(refusal) ?? 0) || found?.length === 0;

/** Whether a refusal is final, as for a wrong code. A server that is busy or down hasn't decided anything. */
export function isRefused(error: unknown): boolean {
  const status = refusalStatus(error) ?? 0;
  return status >= 400 && status < 500 && status !== 408 && status !== 429;
}

/** Returns the server's message for the user about its refusal, if any. */
export function refusalMessage(error: unknown): string | undefined {
  const body: unknown = error instanceof HttpError ? error.response?.data : undefined;
  if (!isRecord(body)) return undefined;
  return textOf(isRecord(body.message) ? body.message.text : body.message) || undefined;
}

export type RequestOptions = {
  params?: QueryRecord;
  headers?: HeadersInit;
  /** The body of a DELETE. */
  data?: object;
  /** Milliseconds until the request times out, unless an answer has begun or the connection is slow. */
  timeout?: number;
  /**
   * Accepts any success, even if the body isn't JSON. A refusal in the body counts even if there is content beside it.
   */
  anyBody?: boolean;
};

/** Phones have no timeout of their own, and users should hear of a server that hangs. */
const DEFAULT_TIMEOUT = 10_000;
/** On slow mobile data, answers do arrive, but take longer than `DEFAULT_TIMEOUT`. */
const MAX_TIMEOUT = 60_000;
/** When money is at stake, a late answer is better than none. */
export const PAYMENT_TIMEOUT = 30_000;

/**
 * A hanging server and a slow connection look the same. So after a timeout, requests get `LONGEST_WAIT`, until an
 * answer arrives within `DEFAULT_TIMEOUT`.
 */
let isConnectionSlow = false;

function recordOutcome(url: string, isThere: boolean, answer?: Headers): void {
  // In seconds, or a time by the server's clock.
  const wish = answer?.get('Retry-After') ?? '';
  const now = Date.parse(answer?.get('Date') ?? '') || Date.now();
  recordRetryAfter(Number(wish) * SECOND || Date.parse(wish) - now || 0);
  if (url.startsWith(config.APP_API_URL)) recordServerAnswer(isThere);
}

/** Refusals within this time share one check. */
const HEALTH_CHECK_TTL = 3 * SECOND;
let lastHealthCheck = { at: -Infinity, isUp: Promise.resolve(true) };

/**
 * A server that is down may answer `AMBIGUOUS_REFUSAL` to everything. If it has answered anything else since, or can at least
 * list a genre, it means what it says.
 */
async function isServerDown(since: number): Promise<boolean> {
  if (hasServerAnswered(since)) return false;
  const now = performance.now();
  if (now - lastHealthCheck.at > HEALTH_CHECK_TTL) {
    const headers = { Authorization: `Bearer ${config.MOBILE_SECRET_KEY}` };
    const look = plainRequest.get(constUrls.getAnyGenre, { headers, anyBody: true }).catch(logIfBug);
    lastHealthCheck = { at: now, isUp: look.then(() => hasServerAnswered(now)) };
  }
  return !(await lastHealthCheck.isUp);
}

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

async function send<Body>(method: Method, url: string, options: RequestOptions): Promise<HttpResponse<Body>> {
  const { params, data, timeout = DEFAULT_TIMEOUT, anyBody = false } = options;
  const headers = new Headers(options.headers);
  if (data && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json');

  // Outside the `try`, as a mistake here shouldn't look like a lost connection.
  const address = withQuery(url, params);
  const sent = data && JSON.stringify(data);

  const giveUp = new AbortController();
  const giveUpAfter = (wait: number) => setTimeout(() => giveUp.abort(), wait);
  const startedAt = performance.now();
  let timer = giveUpAfter(isConnectionSlow ? MAX_TIMEOUT : timeout);
  let answer: Response;
  let text: string;
  try {
    answer = await fetch(address, { method, headers, body: sent, signal: giveUp.signal });
    clearTimeout(timer);
    timer = giveUpAfter(MAX_TIMEOUT);
    text = await answer.text();
    // Android resolves an aborted read with what has arrived so far.
    if (giveUp.signal.aborted) throw giveUp.signal.reason;
  } catch (_notReached) {
    recordOutcome(url, false);
    if (giveUp.signal.aborted) isConnectionSlow = true;
    // The cause may quote a header or the URL, so it isn't passed on.
    throw new HttpError(giveUp.signal.aborted ? 'The server took too long' : 'The server cannot be reached');
  } finally {
    clearTimeout(timer);
  }
  const { body, isJson } = parseJson(text);
  const meant = getEffectiveStatus(answer.status, body, method === 'GET', anyBody);
  const isInDoubt =
    meant === AMBIGUOUS_REFUSAL && url.startsWith(config.APP_API_URL) && url !== constUrls.getAnyGenre;
  const status = isInDoubt && (await isServerDown(startedAt)) ? UNAVAILABLE : meant;
  // A server that sends its errors with status 200 answers `AMBIGUOUS_REFUSAL` to everything.
  const isFault = status >= 500 || status === 429 || status === AMBIGUOUS_REFUSAL;
  // Phones create a new `Headers` object on each access.
  const { headers: told } = answer;
  recordOutcome(url, !isFault, told);
  if (performance.now() - startedAt < DEFAULT_TIMEOUT) isConnectionSlow = false;

  const response = { status, headers: Object.fromEntries(told.entries()), data: body };
  if (__DEV__ && answer.ok && !isJson && (status === UNAVAILABLE || !anyBody)) warnNotJson(text, method, url);
  if (status >= 400) throw new HttpError(`The server refused with ${status}`, response);
  if (!isJson && !anyBody) throw new HttpError('The server answered something else than JSON', response);
  if (__DEV__) trackRequest(body, method, url);
  return response;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the caller names the type that its server sends
function parseJson(text: string): { body: any; isJson: boolean } {
  try {
    return { body: JSON.parse(text), isJson: true };
  } catch (_noJson) {
    const isEmpty = !text.trim();
    return { body: isEmpty ? '' : text, isJson: isEmpty };
  }
}

/** Requests to full URLs. Adds no headers except `Content-Type`. Refusals reject with an `HttpError`. */
export const plainRequest = {
  get: <Body>(url: string, options: RequestOptions = {}) => send<Body>('GET', url, options),
  delete: <Body>(url: string, options: RequestOptions = {}) => send<Body>('DELETE', url, options),
  post: <Body>(url: string, data?: object, options: RequestOptions = {}) =>
    send<Body>('POST', url, { ...options, data }),
  put: <Body>(url: string, data?: object, options: RequestOptions = {}) =>
    send<Body>('PUT', url, { ...options, data }),
};

/** Returns the body of any answer, even a refusal. Rejects if no server answered. */
export async function getBodyEvenIfRefused<Body>(request: Promise<HttpResponse<Body>>): Promise<Body> {
  try {
    return (await request).data;
  } catch (reason) {
    if (reason instanceof HttpError && reason.response) return reason.response.data as Body;
    throw reason;
  }
}

/** Returns the entries of a page. After the last page, some servers send no list. */
export const getPageEntries = <Entry>(list: Entry[] | undefined, page = 1): Entry[] | undefined =>
  list ?? (page > 1 ? [] : undefined);

/**
 * For requests that may find nothing, such as search results, plans or settings. Servers say so with a 404, an empty
 * body or `AMBIGUOUS_REFUSAL`. All of these resolve with `none` as the data.
 */
export async function emptyIfNotFound<Body>(
  request: Promise<HttpResponse<Body>>,
  none = {} as Body,
): Promise<HttpResponse<Body>> {
  try {
    const answer = await request;
    return answer.data === '' || answer.data === null ? { ...answer, data: none } : answer;
  } catch (reason) {
    if (isNotFound(reason)) return { ...(reason as HttpError).response!, data: none };
    throw reason;
  }
}

/** Returns the answer for `shape` to read. If the shape has a `none`, "not found" counts as an empty answer. */
export async function resolveResponse(
  shape: Shape<unknown>,
  request: Promise<HttpResponse<unknown>>,
): Promise<HttpResponse<unknown>> {
  if (!shape.none) return request;
  const answer = await emptyIfNotFound(request, shape.none());
  if (answer.status === AMBIGUOUS_REFUSAL && shape.isNeverEmpty)
    throw new HttpError('The server cannot have nothing', { ...answer, status: UNAVAILABLE, data: {} });
  return answer;
}

/** Returns the body of an answer as described by its shape. Throws an `HttpError` if it doesn't fit. */
export function parseBody<Body>(shape: Shape<Body>, answer: HttpResponse<unknown>): Body {
  const body = parseFromServer(shape, answer.data);
  if (body === undefined)
    throw new HttpError('The server answered something else than it was asked for', {
      ...answer,
      data: {},
    });
  return body;
}

/** The same for one page of a list. */
export const fetchBody = async <Body>(
  shape: Shape<Body>,
  request: Promise<HttpResponse<unknown>>,
): Promise<Body> => parseBody(shape, await resolveResponse(shape, request));
