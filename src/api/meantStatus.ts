import { flag, isRecord, text as textOf } from '@/constants/shapes';

// Servers refuse under 200, too, and gateways say of everything that it is not there. Each answer gets the status that it
// means as it comes in. From there on, the status alone counts.

/** Nobody but the server itself can mean this by its answer: there is none. A 404 may be a gateway's, or soon be over. */
export const NONE = 410;
const NOT_FOUND = 404;
/**
 * The same in words alone, a number that no server sends. Some write so of a fault of their own, so nobody may lose for good
 * what they have gathered or paid for.
 */
export const NONE_IN_WORDS = 499;
/** A "no" without a number. */
export const REFUSED = 403;
const NOT_NOW = 503;

/** What gateways and proxies say while the servers behind them are away, whatever was asked for. */
const FROM_THE_WAY = /^\s*<|^404 page not found|^no route matched|^default backend|^response 404 \(backend/i;
/** With a text for people, these are the word of a firewall or a proxy. */
const REFUSALS_ON_THE_WAY = [403, 407, 451];

/** What stands around an answer, or in place of one. */
const ABOUT_ANSWER =
  /^(status|success|code|message|msg|error|stack|trace|timestamp|path|method|request_?id)/i;
const ERROR = /^errors?(_?message)?$/i;

// Every server says "none" in words of its own. What these have in common is a "no" of some kind, or what somebody would have
// to buy. Failures say "no", too, but of a server, or of what a request needs, such as a sign-in.
const LACKS =
  /\bno(t|ne|thing|body)?\b|n['’]t\b|f(i|ou)nd|empty|unavailable|removed|expired|\b(0|zero)\b|plan|subscri|premium|member|trial|free/i;
const TELLS_OF_FAILURE =
  /error|fail|a problem|later|mainten|time.{0,2}out|temporar|(is|are) being|not (succe|reach|implement)|reply|server|(service|system|search|cache|gateway) (is|not|un)|respon|answer|connect|load|process|\bready|defined|index|host|network|upstream|backend|database|table|column|class|module|type|attribute|function|(could ?n[o'’]t|can ?n[o'’]t|able to) (?!find|be found)|available .*(moment|now)|\W\/\w|[a-z]\.[a-z]/i;
const IS_ABOUT_REQUEST =
  /token|session|(log|sign)(g?ed)?[ -]?(in|out)\b|auth|permi|allow|access|otp|password|invalid|provided|receiv|support|\b(api|route|path|file|header|handler|key|version|value)\b/i;
/** What somebody wants to change is no longer there. Where the server does not know them, it has not even looked. */
const IS_GONE = /\bf(i|ou)nd|exist|no longer|already|expired|\bno(thing)?\b|not (in|on)\b|empty/i;
const LACKS_PERSON =
  /\bno such (user|client|customer|account|profile)|\b(user|client|customer|account|profile)( does| could| was)?( not|n['’]t)?( be)? (found|exist)/i;

/** Whether one of the sentences says so. Others have advice. Neither a search in quotes nor an e-mail address tells. */
const saysNone = (reason: string, none: RegExp): boolean =>
  reason
    .replace(/\\".*?\\"|\S+@\S+\w/g, '')
    .split(/[.!?] /)
    .some((words) => none.test(words) && !TELLS_OF_FAILURE.test(words) && !IS_ABOUT_REQUEST.test(words));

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
  return told ?? (isNo || /^(fail|error)/i.test(textOf(status) ?? '') ? REFUSED : undefined);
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
  if (!isRecord(body)) return anyBody && /^(false|fail|error)/i.test(`${body}`) ? REFUSED : status;

  const said = unpacked(body);
  const refusal = statusInBody(said);
  const others = Object.keys(said).filter((name) => !ABOUT_ANSWER.test(name));
  if (others.some((name) => isFilled(said[name])) && !(anyBody && refusal)) return status;
  const hasError = Object.keys(said).some((name) => ERROR.test(name) && isFilled(said[name]));
  const told = refusal ?? (hasError && !flag(said.success) ? NOT_NOW : status);
  // Some write 500 beside every "no". All other numbers count.
  if (told === status || (refusal && ![REFUSED, 500].includes(refusal))) return told;

  const inWords = said.message || said.msg || said.error || said.errors || said.errorMessage;
  const reason = (JSON.stringify(inWords) ?? '').replace(/_/g, ' ');
  const isNone = anyBody ? saysNone(reason, IS_GONE) && !LACKS_PERSON.test(reason) : saysNone(reason, LACKS);
  const hasEmptyList = told === REFUSED && !anyBody && others.some((name) => Array.isArray(said[name]));
  if (hasEmptyList && (isNone || !reason)) return NOT_FOUND;
  if (isNone) return NONE_IN_WORDS;
  const isFault = TELLS_OF_FAILURE.test(reason.replace(/\S+@\S+\w/g, ''));
  return isQuestion || !reason || isFault ? told : REFUSED;
}
