import { flag, isRecord, text as textOf } from '@/constants/shapes';

// Servers also refuse with status 200, and gateways send a 404 for anything while their servers are away. So each
// answer gets the status that it really means when it arrives. From there on, only this status counts. The server's
// messages are for users.

/** The server itself says that there is none. A 404, by contrast, may come from a gateway or be temporary. */
export const GONE = 410;
const NOT_FOUND = 404;
/**
 * A refusal without a status code. No server sends 499 itself. Most servers mean that there is none, some that they
 * have failed. If a server answers nothing else, it counts as `UNAVAILABLE`. Otherwise the meaning depends on the request,
 * and on what this phone knows:
 *
 *   a title, a search, a list   there is none
 *   what is never empty         not now: widgets, rankings, the plans on sale
 *   titles that are known       they stay: the user's own, and For You in the same languages
 *   the user's plans            none, unless one is paid for beyond today
 *   the user's preferences      none, unless their sign-in says otherwise
 *   watch progress              none, but the server's record isn't overwritten
 *   removing a title            it is gone from the list
 *   adding a guest's title      not now, and after a minute not before the next start
 *   everything else             refused, and the user sees why
 */
export const AMBIGUOUS_REFUSAL = 499;
export const UNAVAILABLE = 503;

/** Texts that gateways and proxies send for any request while the servers behind them are away. */
const GATEWAY_ERROR_TEXT =
  /^\s*<|^404 page not found|^no route matched|^default backend|^response 404 \(backend/i;
/** If the body is text, these come from a firewall or proxy. */
const PROXY_REFUSALS = [403, 407, 451];

/** Fields that come with an answer or in place of one, but aren't its content. */
const METADATA_FIELD =
  /^(status|success|code|message|msg|error|stack|trace|timestamp|path|method|request_?id)/i;
const ERROR_FIELD = /^errors?(_?message)?$/i;
const FAILURE_VALUE = /^(false|fail|error)/i;

const isFilled = (value: unknown) =>
  !!value && !(typeof value === 'object' && Object.keys(value).length === 0);

/** Some servers wrap the answer of another server in `data`. */
const unwrapBody = (body: Record<string, unknown>): Record<string, unknown> =>
  isRecord(body.data) && Object.keys(body.data).every((name) => METADATA_FIELD.test(name))
    ? { ...body, data: undefined, ...body.data }
    : body;

/** Returns the status of a refusal that only the body mentions. */
function findStatusInBody({ status, statusCode, code, success, error }: Record<string, unknown>) {
  const told = [status, statusCode, code].map(Number).find((number) => number >= 400 && number < 600);
  const isNo = flag(success) === false || flag(status) === false || error === true;
  return told ?? (isNo || FAILURE_VALUE.test(textOf(status) ?? '') ? AMBIGUOUS_REFUSAL : undefined);
}

/**
 * Returns the status that an answer really means. A 2xx answer with content is a success, even if it also reports an
 * error, unless the caller needs no content (`anyBody`).
 */
export function getEffectiveStatus(
  status: number,
  body: unknown,
  isQuestion: boolean,
  anyBody: boolean,
): number {
  if (typeof body === 'string' && body && PROXY_REFUSALS.includes(status)) return UNAVAILABLE;
  const words = isRecord(body) && status >= 400 ? body.message : body;
  if ((status < 400 || status === NOT_FOUND) && GATEWAY_ERROR_TEXT.test(textOf(words) ?? ''))
    return UNAVAILABLE;
  if (status >= 400) return status;
  if (isQuestion && body === '') return GONE;
  // Databases return null if they find nothing, and sometimes if they fail.
  if (isQuestion && body === null) return NOT_FOUND;
  if (!isRecord(body)) return anyBody && FAILURE_VALUE.test(`${body}`) ? AMBIGUOUS_REFUSAL : status;

  const said = unwrapBody(body);
  const refusal = findStatusInBody(said);
  const names = Object.keys(said).filter((name) => isFilled(said[name]));
  if (names.some((name) => !METADATA_FIELD.test(name)) && !(anyBody && refusal)) return status;
  if (refusal || flag(said.success) || !names.some((name) => ERROR_FIELD.test(name)))
    return refusal ?? status;
  // If the request wasn't a GET, the message beside the error tells the user why it was refused.
  return !isQuestion && said.message ? AMBIGUOUS_REFUSAL : UNAVAILABLE;
}
