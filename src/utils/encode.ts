type Value = string | number | boolean | null | undefined;

/** The query of a request, in the order in which it is sent. Absent values are left out. */
export type QueryRecord = { readonly [key: string]: Value | readonly Value[] };

/**
 * Writes an address and encodes every value put into it, so that an id or a search text
 * stays one piece of the path or one value of the query: address`v3/mobile/episode/${id}`.
 */
export const address = (literals: TemplateStringsArray, ...values: Value[]): string =>
  literals.reduce((text, literal, index) => text + encodeURIComponent(values[index - 1] ?? '') + literal);

/** The servers expect a blank as "+" and read commas, colons and brackets as they stand. */
function encodeInQuery(text: Value): string {
  const encoded = encodeURIComponent(text ?? '');
  // Most are plain words, and asking first is cheaper than replacing.
  if (!encoded.includes('%')) return encoded;
  return encoded
    .replaceAll('%20', '+')
    .replaceAll('%2C', ',')
    .replaceAll('%3A', ':')
    .replaceAll('%5B', '[')
    .replaceAll('%5D', ']');
}

/** Appends the query to an address that may have one already. A list gives one pair per entry, under "key[]". */
export function withQuery(url: string, query: QueryRecord = {}): string {
  const pairs = Object.entries(query)
    .flatMap(([key, value]) =>
      Array.isArray(value)
        ? value.map((entry: Value) => [`${key}[]`, entry] as const)
        : [[key, value as Value] as const],
    )
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([key, value]) => `${encodeInQuery(key)}=${encodeInQuery(value)}`);
  if (pairs.length === 0) return url;
  return `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}`;
}
