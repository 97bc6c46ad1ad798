/** The languages that users are likely to watch in besides English, keyed by the region code of their IP address. */
const OTHER_LANGUAGES: Record<string, string[]> = {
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

/** Some states have had two codes, and lookup services use either. */
const OTHER_CODES: Record<string, string> = { TG: 'TS', UT: 'UK', CT: 'CG', OD: 'OR', DH: 'DN' };

/** Returns English, followed by the region's own languages. Empty for an unknown region. */
export function regionLanguages(region: string): string[] {
  const code = Object.hasOwn(OTHER_CODES, region) ? OTHER_CODES[region] : region;
  const otherLanguages = Object.hasOwn(OTHER_LANGUAGES, code) ? OTHER_LANGUAGES[code] : undefined;
  return otherLanguages ? ['English', ...otherLanguages] : [];
}

type Language = { language?: string; strimzo_id?: string };

/**
 * Returns the server's records for these languages, in the order of the names. Leaves out a language that the server
 * lists twice.
 */
function pickLanguages<L extends Language>(catalogue: L[], names: string[]): L[] {
  return names
    .flatMap((name) => catalogue.filter(({ language }) => language === name))
    .reduce<L[]>((picked, record) => {
      const duplicateIndex = picked.findIndex(({ strimzo_id }) => strimzo_id === record.strimzo_id);
      return duplicateIndex < 0 ? [...picked, record] : picked.filter((_, index) => index !== duplicateIndex);
    }, []);
}

/**
 * Returns the default languages. For a region without languages of its own, that's English, and `remembered` is a
 * single record. Without a region, English is only `remembered` for the pickers, so that the next start looks up the
 * region again.
 */
export function getInitialLanguages<L extends Language>(catalogue: L[], region: string) {
  const names = regionLanguages(region);
  if (names.length) {
    const selected = pickLanguages(catalogue, names);
    return { selected, remembered: selected };
  }
  const english = catalogue.find(({ language }) => language === 'English');
  return { selected: region && english ? [english] : [], remembered: english };
}
