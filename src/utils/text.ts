/** The text without its tags; false when there is no text. */
export const removeHTMLTags = (text?: string | null): string | false =>
  !!text && text.replace(/<[^>]*>/g, '');

/** "Kadal/Tamil//42", as events name things. What is missing leaves its place empty. */
export const asPath = (...parts: unknown[]): string => parts.map((part) => part ?? '').join('/');
