import { isRecord, readSent, text as textOf, type Shape } from '@/constants/shapes';
import { noteRequest, tellNoJson } from '@/constants/unreadable';
import { config } from '@/platform/config';
import { hasAnswered, noteAnswer, noteRest } from '@/platform/silence';
import { noteCaught } from '@/utils/caught';
import { SECOND } from '@/utils/dates';
import { withQuery, type QueryRecord } from '@/utils/encode';
import { constUrls } from './constUrls';
import { meantStatus, NONE, NOT_NOW, PLAIN_NO } from './meantStatus';

export type HttpResponse<Body> = {
  /** The parsed JSON; "" when the answer has no body. */
  data: Body;
  status: number;
  /** By lower-case name. */
  headers: Record<string, string>;
};

type ErrorBody = { status?: unknown; message?: unknown };

/**
 * A request that did not bring the answer it was sent for. With a `response` the server has refused it,
 * without one the server was never heard. It keeps nothing of the request, so it can be logged safely.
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

/** The status of a refusal; undefined when no server answered. Nearly all who look into an error ask this. */
export function refusalStatus(error: unknown): number | undefined {
  noteCaught(error);
  return error instanceof HttpError ? error.response?.status : undefined;
}

/** The server does not know what it was asked for, or not any more: it refuses, or finds nothing. */
export const isNotFound = (refusal: unknown, found?: readonly unknown[]): boolean =>
  [404, NONE, PLAIN_NO].includes(refusalStatus(refusal) ?? 0) || found?.length === 0;

/** A server has heard what was asked and says no for good, as to a wrong code. One that is busy or down says nothing about it. */
export function isRefused(error: unknown): boolean {
  const status = refusalStatus(error) ?? 0;
  return status >= 400 && status < 500 && status !== 408 && status !== 429;
}

/** What the server says to the person about its refusal; nothing when it leaves them without words. */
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
  /** Milliseconds until the request is given up, unless an answer has begun or the line is slow. */
  timeout?: number;
  /** Any success will do. The body may be something else than JSON, and a refusal in it counts whatever stands beside it. */
  anyBody?: boolean;
};

/** Phones set no limit of their own, and whoever waits for a server that hangs should hear of it. */
const USUAL_WAIT = 10_000;
/** Over slow mobile data every answer comes, but not in that time. */
const LONGEST_WAIT = 60_000;
/** Where money is at stake, an answer that comes late is better than none. */
export const WAIT_FOR_MONEY = 30_000;

/**
 * Whether a server hangs or the line is slow, nobody can tell. So after a request that was given up, others get longer,
 * until an answer has come as quickly as usual.
 */
let isSlow = false;

function noteAnswerOf(url: string, isThere: boolean, answer?: Headers): void {
  // Seconds, or a time by the server's clock.
  const wish = answer?.get('Retry-After') ?? '';
  const now = Date.parse(answer?.get('Date') ?? '') || Date.now();
  noteRest(Number(wish) * SECOND || Date.parse(wish) - now || 0);
  if (url.startsWith(config.APP_API_URL)) noteAnswer(isThere);
}

/** One question serves all who are told "no" within so long. */
const FRESH_FOR = 3 * SECOND;
let lastLook = { at: -Infinity, isUp: Promise.resolve(true) };

/**
 * A server that is down can say a plain "no" to everything. One that has answered something else since then, or knows a genre
 * at least, means what it says.
 */
async function isDown(since: number): Promise<boolean> {
  if (hasAnswered(since)) return false;
  const now = performance.now();
  if (now - lastLook.at > FRESH_FOR) {
    const headers = { Authorization: `Bearer ${config.MOBILE_SECRET_KEY}` };
    const look = plainRequest.get(constUrls.getAnyGenre, { headers, anyBody: true }).catch(noteCaught);
    lastLook = { at: now, isUp: look.then(() => hasAnswered(now)) };
  }
  return !(await lastLook.isUp);
}

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

async function send<Body>(method: Method, url: string, options: RequestOptions): Promise<HttpResponse<Body>> {
  const { params, data, timeout = USUAL_WAIT, anyBody = false } = options;
  const headers = new Headers(options.headers);
  if (data && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json');

  // A mistake in these should not look like a lost connection.
  const address = withQuery(url, params);
  const sent = data && JSON.stringify(data);

  const giveUp = new AbortController();
  const giveUpAfter = (wait: number) => setTimeout(() => giveUp.abort(), wait);
  const startedAt = performance.now();
  let timer = giveUpAfter(isSlow ? LONGEST_WAIT : timeout);
  let answer: Response;
  let text: string;
  try {
    answer = await fetch(address, { method, headers, body: sent, signal: giveUp.signal });
    clearTimeout(timer);
    timer = giveUpAfter(LONGEST_WAIT);
    text = await answer.text();
    // Android takes the part that has come by then for the whole.
    if (giveUp.signal.aborted) throw giveUp.signal.reason;
  } catch (_notReached) {
    noteAnswerOf(url, false);
    if (giveUp.signal.aborted) isSlow = true;
    // The cause can quote a header or the address, so it stays here.
    throw new HttpError(giveUp.signal.aborted ? 'The server took too long' : 'The server cannot be reached');
  } finally {
    clearTimeout(timer);
  }
  const { body, isJson } = parsed(text);
  const meant = meantStatus(answer.status, body, method === 'GET', anyBody);
  const isInDoubt = meant === PLAIN_NO && url.startsWith(config.APP_API_URL) && url !== constUrls.getAnyGenre;
  const status = isInDoubt && (await isDown(startedAt)) ? NOT_NOW : meant;
  // A server that lets its faults through under 200 says a plain "no" to everything.
  const isFault = status >= 500 || status === 429 || status === PLAIN_NO;
  // A phone makes them anew each time that somebody asks for them.
  const { headers: told } = answer;
  noteAnswerOf(url, !isFault, told);
  if (performance.now() - startedAt < USUAL_WAIT) isSlow = false;

  const response = { status, headers: Object.fromEntries(told.entries()), data: body };
  if (__DEV__ && answer.ok && !isJson && (status === NOT_NOW || !anyBody)) tellNoJson(text, method, url);
  if (status >= 400) throw new HttpError(`The server refused with ${status}`, response);
  if (!isJson && !anyBody) throw new HttpError('The server answered something else than JSON', response);
  if (__DEV__) noteRequest(body, method, url);
  return response;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the caller names the type that its server sends
function parsed(text: string): { body: any; isJson: boolean } {
  try {
    return { body: JSON.parse(text), isJson: true };
  } catch (_noJson) {
    const isEmpty = !text.trim();
    return { body: isEmpty ? '' : text, isJson: isEmpty };
  }
}

/** Requests to full addresses, with the given headers and no others. A refusal rejects with an `HttpError`. */
export const plainRequest = {
  get: <Body>(url: string, options: RequestOptions = {}) => send<Body>('GET', url, options),
  delete: <Body>(url: string, options: RequestOptions = {}) => send<Body>('DELETE', url, options),
  post: <Body>(url: string, data?: object, options: RequestOptions = {}) =>
    send<Body>('POST', url, { ...options, data }),
  put: <Body>(url: string, data?: object, options: RequestOptions = {}) =>
    send<Body>('PUT', url, { ...options, data }),
};

/** The body of whatever the server answered, a refusal included. Rejects only when no server answered. */
export async function bodyOfAnyAnswer<Body>(request: Promise<HttpResponse<Body>>): Promise<Body> {
  try {
    return (await request).data;
  } catch (reason) {
    if (reason instanceof HttpError && reason.response) return reason.response.data as Body;
    throw reason;
  }
}

/** What one page of a list holds. Behind the last one, some servers send no list. */
export const listOnPage = <Entry>(list: Entry[] | undefined, page = 1): Entry[] | undefined =>
  list ?? (page > 1 ? [] : undefined);

/**
 * For what somebody may have none of, such as search results, plans or a setting: a server can say so with 404, without any
 * content, or with a plain "no". It reads as an empty record then, or as `none`.
 */
export async function orNone<Body>(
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

/** The answer that a shape will read. Of most that comes in pages, there can be none. */
export async function answerFor(
  shape: Shape<unknown>,
  request: Promise<HttpResponse<unknown>>,
): Promise<HttpResponse<unknown>> {
  if (!shape.none) return request;
  const answer = await orNone(request, shape.none());
  if (answer.status === PLAIN_NO && shape.isNeverEmpty)
    throw new HttpError('The server cannot have nothing', { ...answer, status: NOT_NOW, data: {} });
  return answer;
}

/** The body of an answer, as its shape describes it. Something else than was asked for counts as a refusal. */
export function bodyInShape<Body>(shape: Shape<Body>, answer: HttpResponse<unknown>): Body {
  const body = readSent(shape, answer.data);
  if (body === undefined)
    throw new HttpError('The server answered something else than it was asked for', {
      ...answer,
      data: {},
    });
  return body;
}

/** The same for one page of a list. */
export const pageInShape = async <Body>(
  shape: Shape<Body>,
  request: Promise<HttpResponse<unknown>>,
): Promise<Body> => bodyInShape(shape, await answerFor(shape, request));
