import { decodeHTMLEntities } from './htmlEntities';

const SYMBOLS: Record<string, string> = { INR: '₹', USD: '$', EUR: '€', GBP: '£' };

/** Replaces other spellings of the rupee sign: "Rs. 99", "INR99" and "&#8377;99" become "₹99". */
export const normaliseRupeeSign = (price: string): string =>
  price.replace(/(&#(8377|x20b9);|₨|\b(rs\.?|inr))\s*(?=\d|$)/gi, SYMBOLS.INR);

/** The text before a price. Currencies without a symbol use their code, as in "AED 99". */
export function getCurrencySymbol(currency: string): string {
  const symbolOrCode = decodeHTMLEntities(normaliseRupeeSign(currency.trim()));
  return /^[a-z]{3}$/i.test(symbolOrCode)
    ? (SYMBOLS[symbolOrCode.toUpperCase()] ?? `${symbolOrCode.toUpperCase()} `)
    : symbolOrCode;
}

export const getCurrencyCode = (symbol: string): string =>
  Object.keys(SYMBOLS).find((code) => SYMBOLS[code] === symbol) ?? symbol.trim();
