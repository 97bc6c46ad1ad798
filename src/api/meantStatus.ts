import { flag, isRecord, text as textOf } from '@/constants/shapes';

// Servers refuse under 200, too, and gateways say of everything that it is not there. Each answer gets the status that it
// means as it comes in. From there on, the status alone counts. What a server says in words of its own is for people.

/** Nobody but the server itself can mean this by its answer: there is none. A 404 may be a gateway's, or soon be over. */
export const NONE = 410;
const NOT_FOUND = 404;
/**
 * A "no" without a number, for which no server sends this one. Most mean by it that there is none, and some that they have
 * failed. From a server that answers nothing else, it is "not now". Otherwise it depends on what was asked, and on what this
 * phone knows:
 *
 *   a title, a search, a list   there is none
 *   what is never empty         not now: widgets, rankings, the plans on sale
 *   titles that are known       they stay: those of the person, and of For You in the same languages
 *   the person's plans          none, unless the last day of one lies ahead
 *   what they have chosen       nothing, unless their sign-in says otherwise
 *   how far they have watched   not at all, but the server keeps what it may know
 *   to take a title off a list  it is off
 *   to add a guest's title      not now, and from a minute on not before the next start
 *   everything else             no: people read why
 */
export const PLAIN_NO = 499;
export const NOT_NOW = 503;

/** What gateways and proxies say while the servers behind them are away, whatever was asked for. */
const FROM_THE_WAY = /^\s*<|^404 page not found|^no route matched|^default backend|^response 404 \(backend/i;
/** With a text for people, these are the word of a firewall or a proxy. */
const REFUSALS_ON_THE_WAY = [403, 407, 451];

/** What stands around an answer, or in place of one. */
const ABOUT_ANSWER =
  /^(status|success|code|message|msg|error|stack|trace|timestamp|path|method|request_?id)/i;
const ERROR = /^errors?(_?message)?$/i;
const FAILED = /^(false|fail|error)/i;

const isFilled = (value: unknown) =>
  !!value && !(typeof value === 'object' && Object.keys(value).length === 0);

/** What another server has said is passed on in `data` now and then. */
const unpacked = (body: Record<string, unknown>): Record<string, unknown> =>
  isRecord(body.data) && Object.keys(body.data).every((name) => ABOUT_ANSWER.test(name))
    ? { ...body, data: undefined, ...body.data }
    : body;

/** The status by which a server refuses in the body alone. */
function statusInBody({ status, statusCode, code, success, error }: Record<string, unknown>) {
  const told = [status, statusCode, code].map(Number).find((number) => number >= 400 && number < 600);
  const isNo = flag(success) === false || flag(status) === false || error === true;
  return told ?? (isNo || FAILED.test(textOf(status) ?? '') ? PLAIN_NO : undefined);
}

/**
 * The status that an answer means. A body that has content is content, whatever else it says, unless nobody has asked for
 * any.
 */
export function meantStatus(status: number, body: unknown, isQuestion: boolean, anyBody: boolean): number {
  if (typeof body === 'string' && body && REFUSALS_ON_THE_WAY.includes(status)) return NOT_NOW;
  const words = isRecord(body) && status >= 400 ? body.message : body;
  if ((status < 400 || status === NOT_FOUND) && FROM_THE_WAY.test(textOf(words) ?? '')) return NOT_NOW;
  if (status >= 400) return status;
  if (isQuestion && body === '') return NONE;
  // So a database says that it has found nothing, now and then because it has failed.
  if (isQuestion && body === null) return NOT_FOUND;
  if (!isRecord(body)) return anyBody && FAILED.test(`${body}`) ? PLAIN_NO : status;

  const said = unpacked(body);
  const refusal = statusInBody(said);
  const names = Object.keys(said).filter((name) => isFilled(said[name]));
  if (names.some((name) => !ABOUT_ANSWER.test(name)) && !(anyBody && refusal)) return status;
  if (refusal || flag(said.success) || !names.some((name) => ERROR.test(name))) return refusal ?? status;
  // Whoever has wished for something can read beside the error why they do not get it.
  return !isQuestion && said.message ? PLAIN_NO : NOT_NOW;
}
