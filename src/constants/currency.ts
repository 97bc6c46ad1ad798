import { decodeHTMLEntities } from './entities';

/** Keyed by currency code, which the payment gateway uses. */
const SIGNS: Record<string, string> = { INR: '₹', USD: '$', EUR: '€', GBP: '£' };

/** Catalogues also write "Rs. 99", "INR99" and "&#8377;99". */
export const withRupeeSign = (price: string): string =>
  price.replace(/(&#(8377|x20b9);|₨|\b(rs\.?|inr))\s*(?=\d|$)/gi, SIGNS.INR);

/** The text before a price. Currencies without a sign read "AED 99". */
export function currencySign(written: string): string {
  const word = decodeHTMLEntities(withRupeeSign(written.trim()));
  return /^[a-z]{3}$/i.test(word) ? (SIGNS[word.toUpperCase()] ?? `${word.toUpperCase()} `) : word;
}

export const currencyCode = (sign: string): string =>
  Object.keys(SIGNS).find((code) => SIGNS[code] === sign) ?? sign.trim();
