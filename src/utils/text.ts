/** Removes HTML tags. Returns false if there is no text. */
export const removeHTMLTags = (text?: string | null): string | false =>
  !!text && text.replace(/<[^>]*>/g, '');

/** Joins parts for analytics events, such as "Kadal/Tamil//42". Missing parts stay empty. */
export const joinWithSlashes = (...parts: unknown[]): string => parts.map((part) => part ?? '').join('/');
