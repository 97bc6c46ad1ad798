/** The languages besides English that a region's users are likely to watch, keyed by region code. */
const REGION_LANGUAGES: Record<string, string[]> = {
  AN: ['Hindi'],
  AP: ['Hindi', 'Telugu'],
  AR: ['Hindi'],
  AS: ['Hindi'],
  BR: ['Hindi'],
  CG: ['Hindi', 'Punjabi'],
  CH: ['Hindi'],
  DN: ['Hindi'],
  DD: ['Hindi'],
  DL: ['Hindi', 'Punjabi'],
  GA: ['Hindi', 'Marathi'],
  GJ: ['Hindi', 'Gujarati'],
  HR: ['Hindi', 'Punjabi'],
  HP: ['Hindi'],
  JK: ['Hindi'],
  JH: ['Hindi'],
  KA: ['Kannada'],
  KL: ['Hindi', 'Malayalam'],
  LA: ['Hindi'],
  LD: ['Hindi'],
  MP: ['Hindi'],
  MH: ['Hindi', 'Marathi'],
  MN: ['Hindi'],
  ML: ['Hindi'],
  MZ: ['Hindi'],
  NL: ['Hindi'],
  OR: ['Hindi', 'Odia'],
  PY: ['Tamil'],
  PB: ['Hindi', 'Punjabi'],
  RJ: ['Hindi'],
  SK: ['Hindi'],
  TN: ['Tamil'],
  TS: ['Hindi', 'Telugu'],
  TR: ['Hindi'],
  UP: ['Hindi'],
  UK: ['Hindi'],
  WB: ['Hindi', 'Bengali'],
};

/** Some regions have had two codes, and lookup services use either. */
const REGION_CODE_ALIASES: Record<string, string> = { TG: 'TS', UT: 'UK', CT: 'CG', OD: 'OR', DH: 'DN' };

/** Returns English, followed by the region's own languages. Empty for an unknown region. */
export function regionLanguages(region: string): string[] {
  const code = Object.hasOwn(REGION_CODE_ALIASES, region) ? REGION_CODE_ALIASES[region] : region;
  const ownLanguages = Object.hasOwn(REGION_LANGUAGES, code) ? REGION_LANGUAGES[code] : undefined;
  return ownLanguages ? ['English', ...ownLanguages] : [];
}

type Language = { language?: string; strimzo_id?: string };

/**
 * Returns the server's records for these languages, in the order of the names. If the server lists a language twice,
 * leaves out both records.
 */
function findLanguageRecords<L extends Language>(allLanguages: L[], names: string[]): L[] {
  return names
    .flatMap((name) => allLanguages.filter(({ language }) => language === name))
    .reduce<L[]>((picked, record) => {
      const duplicateIndex = picked.findIndex(({ strimzo_id }) => strimzo_id === record.strimzo_id);
      return duplicateIndex < 0 ? [...picked, record] : picked.filter((_, index) => index !== duplicateIndex);
    }, []);
}

/**
 * Picks the languages to select now, and the default languages to save for users who choose none. For an unknown
 * region, both are English. Without a region, nothing is selected, so that the next launch looks up the region again.
 * In both cases, `defaultLanguages` is a single record for English, not a list.
 */
export function pickLanguagesForRegion<L extends Language>(allLanguages: L[], region: string) {
  const names = regionLanguages(region);
  if (names.length) {
    const selected = findLanguageRecords(allLanguages, names);
    return { selected, defaultLanguages: selected };
  }
  const english = allLanguages.find(({ language }) => language === 'English');
  return { selected: region && english ? [english] : [], defaultLanguages: english };
}
