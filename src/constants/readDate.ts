/** A date as the servers send it (ISO 8601, or in milliseconds) or as a date value. */
export type DateInput = string | number | Date | null | undefined;

/** A date without a time means that day everywhere, and not the evening before in America. */
export const isDayAlone = (date: DateInput): boolean =>
  typeof date === 'string' && /^\d{4}-\d\d-\d\d$/.test(date);

/** Four digits are a year. With less than eleven, milliseconds would mean the first days of 1970, and stand for no date. */
const readDigits = (digits: string) =>
  digits.length === 4 ? digits : digits.length > 10 ? Number(digits) : NaN;

function readText(date: string) {
  if (isDayAlone(date)) return `${date}T00:00`;
  return /^-?\d+$/.test(date) ? readDigits(date) : date;
}

/** The date, or nothing when there is none or it cannot be read. */
export function readDate(date: DateInput): Date | undefined {
  if (date == null || date === '') return undefined;
  const read = new Date(typeof date === 'string' ? readText(date) : date);
  // For "no date", some servers write the first day of all.
  return read.getFullYear() > 1 ? read : undefined;
}
