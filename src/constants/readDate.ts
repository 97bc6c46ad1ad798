/** A date as the servers send it (ISO 8601, or counted since 1970) or as a date value. */
export type DateInput = string | number | Date | null | undefined;

/** A date without a time means that day everywhere, and not the evening before in America. */
export const isDayAlone = (date: DateInput): boolean =>
  typeof date === 'string' && /^\d{4}-\d\d-\d\d$/.test(date);

/** Four digits are a year, and ten are seconds. Fewer would mean the first days of 1970, and stand for no date. */
function readDigits(digits: string) {
  if (digits.length === 4) return digits;
  return digits.length < 10 ? NaN : Number(digits) * (digits.length === 10 ? 1000 : 1);
}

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
