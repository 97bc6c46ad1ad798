import { decodeHTMLEntities } from './entities';

/** Keyed by currency code, which the payment gateway uses. */
const SYMBOLS: Record<string, string> = { INR: '₹', USD: '$', EUR: '€', GBP: '£' };

/** Catalogues also write "Rs. 99", "INR99" and "&#8377;99". */
export const withRupeeSign = (price: string): string =>
  price.replace(/(&#(8377|x20b9);|₨|\b(rs\.?|inr))\s*(?=\d|$)/gi, SYMBOLS.INR);

/** The text before a price. Currencies without a sign read "AED 99". */
export function getCurrencySymbol(written: string): string {
  const word = decodeHTMLEntities(withRupeeSign(written.trim()));
  return /^[a-z]{3}$/i.test(word) ? (SYMBOLS[word.toUpperCase()] ?? `${word.toUpperCase()} `) : word;
}

export const getCurrencyCode = (sign: string): string =>
  Object.keys(SYMBOLS).find((code) => SYMBOLS[code] === sign) ?? sign.trim();
