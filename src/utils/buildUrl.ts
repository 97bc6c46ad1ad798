type Value = string | number | boolean | null | undefined;

/** Query parameters, in the order in which they are sent. Null and undefined values are left out. */
export type QueryParams = { readonly [key: string]: Value | readonly Value[] };

/**
 * Builds a URL and encodes every inserted value, so that an ID or search term stays one path segment or query value:
 * buildUrl`v3/mobile/episode/${id}`.
 */
export const buildUrl = (literals: TemplateStringsArray, ...values: Value[]): string =>
  literals.reduce((text, literal, index) => text + encodeURIComponent(values[index - 1] ?? '') + literal);

/** The servers expect spaces as "+", and commas, colons and square brackets unencoded. */
function encodeForQuery(value: Value): string {
  const encoded = encodeURIComponent(value ?? '');
  // Most values are plain words, and this check is cheaper than the replacements.
  if (!encoded.includes('%')) return encoded;
  return encoded
    .replaceAll('%20', '+')
    .replaceAll('%2C', ',')
    .replaceAll('%3A', ':')
    .replaceAll('%5B', '[')
    .replaceAll('%5D', ']');
}

/** Appends a query to a URL that may already have one. Arrays add one pair per entry, named "key[]". */
export function withQuery(url: string, query: QueryParams = {}): string {
  const pairs = Object.entries(query)
    .flatMap(([key, value]) =>
      Array.isArray(value)
        ? value.map((entry: Value) => [`${key}[]`, entry] as const)
        : [[key, value as Value] as const],
    )
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([key, value]) => `${encodeForQuery(key)}=${encodeForQuery(value)}`);
  if (pairs.length === 0) return url;
  return `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}`;
}
