/**
 * Returns the client ID as servers expect it. Phones may have stored it as plain text or as JSON. Plain IDs are never
 * parsed, because a long number would lose digits.
 */
export function parseClientId(kept?: string | null): string {
  if (!kept?.startsWith('"')) return kept ?? '';
  try {
    return String(JSON.parse(kept));
  } catch (_noJson) {
    return kept;
  }
}
