/**
 * Returns the client ID as servers expect it. It may be stored as plain text or as JSON. Plain IDs aren't parsed,
 * because long numbers would lose digits.
 */
export function parseClientId(stored?: string | null): string {
  if (!stored?.startsWith('"')) return stored ?? '';
  try {
    return String(JSON.parse(stored));
  } catch (_noJson) {
    return stored;
  }
}
