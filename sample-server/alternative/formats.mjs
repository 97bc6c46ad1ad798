import { reply } from '../http/router.mjs';

// Converts records to the alternative server's formats for dates, flags, types and prices.

const DATE_FIELD = /(date|_on|_from|^expiry)$/;
const TYPE_FIELD = /^(content_type|subscription_type)$/;
const PRICE_FIELD = /^(price(_after_discount)?|actual_price|discount(_value)?|(coupon|promo)_discount)$/;
const DATE_WITHOUT_TIME = /^\d{4}-\d\d-\d\d$/;

/** Dates without a time get one, as in a database. Others become milliseconds since 1970. */
const convertDate = (date) => (DATE_WITHOUT_TIME.test(date) ? `${date} 00:00:00` : Date.parse(date) || date);

/** A discount of 0 becomes null, and other prices become strings. */
const convertPrice = (name, amount) =>
  amount === 0 && name.includes('discount') && name !== 'price_after_discount' ? null : amount.toFixed(2);

const isTitle = (value) => !!value?.content_type && 'name' in value;

/** Titles have `id` but no `_id`, numbers become strings, and fields without a value are left out. */
function convertTitle({ _id, ...title }) {
  const nonNullFields = Object.entries({ id: _id, ...title }).filter(([, value]) => value !== null);
  return Object.fromEntries(
    nonNullFields.map(([name, value]) => [name, typeof value === 'number' ? String(value) : value]),
  );
}

function convertField(name, value) {
  if (isTitle(value)) return convertTitle(value);
  if (typeof value === 'boolean') return Number(value);
  if (typeof value === 'number' && PRICE_FIELD.test(name)) return convertPrice(name, value);
  if (name === 'currency_symbol') return '&#8377;';
  if (typeof value !== 'string') return value;
  if (DATE_FIELD.test(name)) return convertDate(value);
  return TYPE_FIELD.test(name) ? value.replace(/^./, (letter) => letter.toUpperCase()) : value;
}

const isEmptyList = (body) => body.nextPage === 0 && Object.values(body).some((list) => list?.length === 0);

export function convertFormats(response) {
  const { status, body } = response;
  if (typeof body !== 'object' || body === null || Buffer.isBuffer(body)) return response;
  if (status === 200 && isEmptyList(body)) return reply(404, { message: 'Nothing found' });
  return { ...response, body: JSON.parse(JSON.stringify(body), convertField) };
}
