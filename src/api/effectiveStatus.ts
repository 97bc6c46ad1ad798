import { flag, isRecord, text as toText } from '@/constants/shapes';

// Some servers refuse with status 200, and gateways respond to everything with a 404 while the servers behind them are
// down. So each response gets an effective status as soon as it arrives. All other code relies on this status only. The
// server's messages are just for users.

/** The server itself has nothing to return. A 404, by contrast, may come from a gateway or be temporary. */
export const GONE = 410;
const NOT_FOUND = 404;
/**
 * A refusal without an error status, such as `"success": false` with status 200. No server uses 499 itself. Such a
 * refusal usually means "not found", but some servers also send it when they have failed. If the content server sends
 * nothing else, it's down, and this becomes `UNAVAILABLE`. Otherwise, the meaning depends on the request, and on what
 * is already on this phone:
 *
 *   a title, search or list     not found
 *   lists that are never empty  temporarily unavailable (widgets, rankings and the plans on sale)
 *   refreshing a user's list    the titles stay, unless the response has an `error_message` header
 *   refreshing For You          the titles stay, unless the languages have changed
 *   the user's plans            none, unless a plan has paid time left
 *   the user's preferences      none, unless the response to a sign-in report says otherwise
 *   watch progress              none, but the server's record isn't overwritten
 *   removing a title            the title is no longer in the list
 *   adding a guest's title      temporarily unavailable; after a minute, the app only retries at its next launch
 *   everything else             refused, and the user sees why
 */
export const AMBIGUOUS_REFUSAL = 499;
export const UNAVAILABLE = 503;

/** What gateways and proxies send for any request while the servers behind them are down. */
const GATEWAY_ERROR_TEXT =
  /^\s*<|^404 page not found|^no route matched|^default backend|^response 404 \(backend/i;
/** With text or HTML as the body, these statuses come from a firewall or proxy. */
const PROXY_REFUSALS = [403, 407, 451];

/** Fields that describe a response or an error, and aren't content. */
const METADATA_FIELD =
  /^(status|success|code|message|msg|error|stack|trace|timestamp|path|method|request_?id)/i;
const ERROR_FIELD = /^errors?(_?message)?$/i;
const FAILURE_VALUE = /^(false|fail|error)/i;

const isNonEmpty = (value: unknown) =>
  !!value && !(typeof value === 'object' && Object.keys(value).length === 0);

/** Some servers wrap another server's response in `data`. */
const unwrapBody = (body: Record<string, unknown>): Record<string, unknown> =>
  isRecord(body.data) && Object.keys(body.data).every((name) => METADATA_FIELD.test(name))
    ? { ...body, data: undefined, ...body.data }
    : body;

/** Returns the status of a refusal that only the body mentions. */
function findRefusalStatus({ status, statusCode, code, success, error }: Record<string, unknown>) {
  const errorStatus = [status, statusCode, code].map(Number).find((number) => number >= 400 && number < 600);
  const isRefused = flag(success) === false || flag(status) === false || error === true;
  return (
    errorStatus ?? (isRefused || FAILURE_VALUE.test(toText(status) ?? '') ? AMBIGUOUS_REFUSAL : undefined)
  );
}

/**
 * Returns the status that a response really means. A 2xx response with content is a success, even if it also reports an
 * error, unless the caller doesn't need the content.
 */
export function getEffectiveStatus(
  status: number,
  body: unknown,
  { isGet, isContentOptional }: { isGet: boolean; isContentOptional: boolean },
): number {
  if (typeof body === 'string' && body && PROXY_REFUSALS.includes(status)) return UNAVAILABLE;
  const message = isRecord(body) && status >= 400 ? body.message : body;
  if ((status < 400 || status === NOT_FOUND) && GATEWAY_ERROR_TEXT.test(toText(message) ?? ''))
    return UNAVAILABLE;
  if (status >= 400) return status;
  if (isGet && body === '') return GONE;
  // Databases return null if they find nothing, and sometimes if they fail.
  if (isGet && body === null) return NOT_FOUND;
  if (!isRecord(body)) return isContentOptional && FAILURE_VALUE.test(`${body}`) ? AMBIGUOUS_REFUSAL : status;

  const unwrappedBody = unwrapBody(body);
  const refusalStatus = findRefusalStatus(unwrappedBody);
  const nonEmptyFields = Object.keys(unwrappedBody).filter((name) => isNonEmpty(unwrappedBody[name]));
  if (nonEmptyFields.some((name) => !METADATA_FIELD.test(name)) && !(isContentOptional && refusalStatus))
    return status;
  if (refusalStatus || flag(unwrappedBody.success) || !nonEmptyFields.some((name) => ERROR_FIELD.test(name)))
    return refusalStatus ?? status;
  // If the request wasn't a GET, the message alongside the error says why it was refused.
  return !isGet && unwrappedBody.message ? AMBIGUOUS_REFUSAL : UNAVAILABLE;
}
