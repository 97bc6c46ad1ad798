import { reply } from '../http/router.mjs';

// Converts records to the alternative server's formats for dates, flags, types and prices.

const DATE = /(date|_on|_from|^expiry)$/;
const KIND = /^(content_type|subscription_type)$/;
const MONEY = /^(price(_after_discount)?|actual_price|discount(_value)?|(coupon|promo)_discount)$/;
const DAY_ALONE = /^\d{4}-\d\d-\d\d$/;

/** Plain days get a time, as from a database. Other dates become milliseconds since 1970. */
const convertDate = (date) => (DAY_ALONE.test(date) ? `${date} 00:00:00` : Date.parse(date) || date);

/** A discount of 0 becomes null, and other prices become strings. */
const convertPrice = (name, amount) =>
  amount === 0 && name.includes('discount') && name !== 'price_after_discount' ? null : amount.toFixed(2);

const isTitle = (value) => !!value?.content_type && 'name' in value;

/** Titles have a single ID, send numbers as strings, and leave out unknown values. */
function convertTitle({ _id, ...title }) {
  const facts = Object.entries({ id: _id, ...title }).filter(([, fact]) => fact !== null);
  return Object.fromEntries(
    facts.map(([name, fact]) => [name, typeof fact === 'number' ? String(fact) : fact]),
  );
}

function write(name, value) {
  if (isTitle(value)) return convertTitle(value);
  if (typeof value === 'boolean') return Number(value);
  if (typeof value === 'number' && MONEY.test(name)) return convertPrice(name, value);
  if (name === 'currency_symbol') return '&#8377;';
  if (typeof value !== 'string') return value;
  if (DATE.test(name)) return convertDate(value);
  return KIND.test(name) ? value.replace(/^./, (letter) => letter.toUpperCase()) : value;
}

/** An empty list without further pages. */
const hasNone = (body) => body.nextPage === 0 && Object.values(body).some((list) => list?.length === 0);

/** Converts a response. Empty lists become a 404. */
export function convertFormats(answer) {
  const { status, body } = answer;
  if (typeof body !== 'object' || body === null || Buffer.isBuffer(body)) return answer;
  if (status === 200 && hasNone(body)) return reply(404, { message: 'Nothing found' });
  return { ...answer, body: JSON.parse(JSON.stringify(body), write) };
}
