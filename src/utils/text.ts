// The entities that editors use, by name and by number. The non-breaking blank and the dash become plain ones.
const ENTITIES: [name: string, code: number, character: string][] = [
  ['nbsp', 160, ' '],
  ['lt', 60, '<'],
  ['gt', 62, '>'],
  ['amp', 38, '&'],
  ['quot', 34, '"'],
  ['apos', 39, "'"],
  ['lsquo', 8216, '‘'],
  ['rsquo', 8217, '’'],
  ['ldquo', 8220, '“'],
  ['rdquo', 8221, '”'],
  ['cent', 162, '¢'],
  ['pound', 163, '£'],
  ['yen', 165, '¥'],
  ['euro', 8364, '€'],
  ['copy', 169, '©'],
  ['reg', 174, '®'],
  ['ndash', 8211, '-'],
];

const CHARACTERS = new Map(
  ENTITIES.flatMap(([name, code, character]) => [
    [name, character],
    [`#${code}`, character],
  ]),
);

/** The text without its tags; false when there is no text. */
export const removeHTMLTags = (text?: string | null): string | false =>
  !!text && text.replace(/<[^>]*>/g, '');

/** Writes the entities of the table as characters and leaves all others as they stand. */
export const decodeHTMLEntities = (text: string): string =>
  text.replace(/&([^&;]+);/g, (entity, name: string) => CHARACTERS.get(name) ?? entity);

/** "Kadal/Tamil//42", as events name things. What is missing leaves its place empty. */
export const asPath = (...parts: unknown[]): string => parts.map((part) => part ?? '').join('/');
