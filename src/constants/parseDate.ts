/** A date from a server (ISO 8601 or milliseconds), or a `Date`. */
export type DateInput = string | number | Date | null | undefined;

/** Whether the date has no time, and so means the same day in every time zone. */
export const isDateOnly = (date: DateInput): boolean =>
  typeof date === 'string' && /^\d{4}-\d\d-\d\d$/.test(date);

/** Four digits are a year. Other numbers are milliseconds. Those in early 1970 stand for a missing date. */
const normalizeDigits = (digits: string) =>
  digits.length === 4 ? digits : digits.length > 10 ? Number(digits) : NaN;

/** Converts a server's date to one that `new Date` reads correctly. */
function normalizeDateString(date: string) {
  // Without a time, `new Date` assumes midnight in UTC, which is the previous day in America.
  if (isDateOnly(date)) return `${date}T00:00`;
  return /^-?\d+$/.test(date) ? normalizeDigits(date) : date;
}

/** Returns undefined if the date is missing or can't be read. */
export function parseDate(date: DateInput): Date | undefined {
  if (date == null || date === '') return undefined;
  const parsed = new Date(typeof date === 'string' ? normalizeDateString(date) : date);
  // Some servers send the year 1 for "no date".
  return parsed.getFullYear() > 1 ? parsed : undefined;
}
