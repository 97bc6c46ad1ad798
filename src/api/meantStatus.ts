import { flag, isRecord, text as textOf } from '@/constants/shapes';

// Servers refuse under 200, too, and gateways say of everything that it is not there. Each answer gets the status that it
// means as it comes in. From there on, the status alone counts.

/** Nobody but the server itself can mean this by its answer: there is none. A 404 may be a gateway's, or soon be over. */
export const NONE = 410;
const NOT_FOUND = 404;
/** A "no" without a number. */
const REFUSED = 403;
const NOT_NOW = 503;

/** What gateways and proxies say while the servers behind them are away, whatever was asked for. */
const FROM_THE_WAY = /^\s*<|^404 page not found|^no route matched|^default backend|^response 404 \(backend/i;
/** With a text for people, these are the word of a firewall or a proxy. */
const REFUSALS_ON_THE_WAY = [403, 407, 451];

/** What stands around an answer, or in place of one. */
const ABOUT_ANSWER =
  /^(status|success|code|message|msg|error|stack|trace|timestamp|path|method|request_?id)/i;
const ERROR = /^errors?(_?message)?$/i;

// Every server says "none" in words of its own. Some are plain. Others have a negation or an end, as have failures and
// refusals of a server that does not know who asks. There, another word tells.
const SAYS_PLAINLY = /\bno (\w+ ){0,2}(plans?|subscriptions?|results?|found)\b/i;
const SAYS_NONE =
  /\b(no|not|nothing|empty|0|free|unable|subscribe|expired|ended|inactive|cancell?ed|removed)\b|n['’]t\b|not?_/i;
const TELLS_OF_FAILURE =
  /error|exception|fail|something (went|is)|try .*later|available .*(moment|now)|temporar|maintenance|time.{0,2}out|(able to|can ?not|can['’]t|could ?n[o'’]t) (?!find)|server|upstream|service.* (not|un)|respon|connect|reachable|success|process|configured|defined|function|attribute|null|iterable|\b(ready|route|host|table|relation)\b/i;
const KNOWS_NOBODY = /token|jwt|session|(log|sign)(g?ed)? ?in|auth(?!or\b)|allow|permi/i;
/** Whoever is new has nothing, so this answers a question. What they change is refused only until their server knows them. */
const LACKS_PERSON =
  /\bno such user|\b(user|client|customer|account)( \w+)?( not|n['’]t)? (found|exist|regist)/i;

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

  const reason =
    JSON.stringify(said.message || said.msg || said.error || said.errors || said.errorMessage) ?? '';
  const none = isQuestion ? NOT_FOUND : NONE;
  const [plain = ''] = SAYS_PLAINLY.exec(reason) ?? [];
  if (!anyBody && plain && !TELLS_OF_FAILURE.test(plain) && !KNOWS_NOBODY.test(plain)) return none;
  if (TELLS_OF_FAILURE.test(reason)) return told;
  if (anyBody && LACKS_PERSON.test(reason)) return REFUSED;
  const hasEmptyList = told === REFUSED && !anyBody && others.some((name) => Array.isArray(said[name]));
  // To a question, a server can say so because it could not look.
  if ((hasEmptyList || SAYS_NONE.test(reason)) && !KNOWS_NOBODY.test(reason)) return none;
  return isQuestion || !reason ? told : REFUSED;
}
