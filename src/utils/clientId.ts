/**
 * Returns the client ID as servers expect it. It may be saved as plain text or as JSON. Plain IDs aren't parsed,
 * because long numbers would lose digits.
 */
export function parseClientId(savedId?: string | null): string {
  if (!savedId?.startsWith('"')) return savedId ?? '';
  try {
    return String(JSON.parse(savedId));
  } catch (_notJson) {
    return savedId;
  }
}
