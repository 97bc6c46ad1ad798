import { reply } from '../http/router.mjs';

// The same records as another team would write them: what is a date, a flag or a kind here has another form there.

const DATE = /(date|_on|_from|^expiry)$/;
const KIND = /^(content_type|subscription_type)$/;
const DAY_ALONE = /^\d{4}-\d\d-\d\d$/;

/** Databases give a day a time, and some languages count the milliseconds since 1970. */
const dateInOtherWords = (date) => (DAY_ALONE.test(date) ? `${date} 00:00:00` : Date.parse(date) || date);

function write(name, value) {
  if (typeof value === 'boolean') return Number(value);
  if (typeof value !== 'string') return value;
  if (DATE.test(name)) return dateInOtherWords(value);
  return KIND.test(name) ? value.replace(/^./, (letter) => letter.toUpperCase()) : value;
}

/** A list of which there is nothing, and nothing to come. */
const hasNone = (body) => body.nextPage === 0 && Object.values(body).some((list) => list?.length === 0);

/** An empty list is none: some do not find it, others have no content to send. */
export function inOtherWords(answer) {
  const { status, body } = answer;
  if (typeof body !== 'object' || body === null || Buffer.isBuffer(body)) return answer;
  if (status === 200 && hasNone(body)) return reply(404, { message: 'Nothing found' });
  return { ...answer, body: JSON.parse(JSON.stringify(body), write) };
}
