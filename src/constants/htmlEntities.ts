// The entities that editors use, by name and number. Non-breaking spaces become plain spaces, and en dashes become
// hyphens.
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

const CHARACTERS = new Map<string | number, string>(
  ENTITIES.flatMap(([name, code, character]) => [
    [name, character],
    [code, character],
  ]),
);

/** Numbers may be decimal or hexadecimal: PHP encodes "'" as "&#039;", and some templates as "&#x27;". */
const getEntityKey = (entity: string) =>
  /^#(\d+|x[\da-f]+)$/i.test(entity) ? Number(entity.slice(1).replace(/^x/i, '0x')) : entity;

export const decodeHTMLEntities = (text: string): string =>
  text.replace(/&([^&;]+);/g, (match, entity: string) => CHARACTERS.get(getEntityKey(entity)) ?? match);
