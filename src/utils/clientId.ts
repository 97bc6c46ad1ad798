/**
 * The client id as it goes to a server. Some pages have kept it plain and others as JSON text,
 * and phones hold both. A plain id made of digits stays as it stands: as a number it could lose some.
 */
export function clientIdText(kept?: string | null): string {
  if (!kept?.startsWith('"')) return kept ?? '';
  try {
    return String(JSON.parse(kept));
  } catch (_noJson) {
    return kept;
  }
}
