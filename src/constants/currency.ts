import { decodeHTMLEntities } from './entities';

/** By their codes, which the payment gateway knows them by. */
const SIGNS: Record<string, string> = { INR: '₹', USD: '$', EUR: '€', GBP: '£' };

/** Catalogues write "Rs. 99", "INR99" and "&#8377;99", too. */
export const withRupeeSign = (price: string): string =>
  price.replace(/(&#(8377|x20b9);|₨|\b(rs\.?|inr))\s*(?=\d|$)/gi, SIGNS.INR);

/** What stands in front of a price. Money without a sign reads "AED 99". */
export function currencySign(written: string): string {
  const word = decodeHTMLEntities(withRupeeSign(written.trim()));
  return /^[a-z]{3}$/i.test(word) ? (SIGNS[word.toUpperCase()] ?? `${word.toUpperCase()} `) : word;
}

export const currencyCode = (sign: string): string =>
  Object.keys(SIGNS).find((code) => SIGNS[code] === sign) ?? sign.trim();
