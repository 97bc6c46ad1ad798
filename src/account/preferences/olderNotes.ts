import { flag, record, text } from '@/constants/shapes';
import { storage } from '@/platform/storage';
import { getUserPreferencesParams } from '@/store/shared/requestParams';
import type { Choices } from '@/store/types';

// An earlier version kept a single note: whose preferences the phone had read, how their server had them, and whether that
// may have missed a choice since.

const KEY = 'preferencesReadFor';
const note = record({ userId: text, text, isUnsent: flag });

const FIELDS = {
  selectedLanguages: 'language_pref',
  selectedProviders: 'provider_pref',
  selectedGenres: 'genre_pref',
  selectedCasts: 'cast_pref',
  selectedCrews: 'crew_pref',
} as const satisfies { [Kind in keyof Choices]?: string };
const KINDS = Object.keys(FIELDS) as (keyof typeof FIELDS)[];

const sorted = (ids = '') => ids.split(',').sort().join();

/** Of what is in sight, the choices of this person that their server has missed. */
export async function choicesNotSentBefore(
  userId: string,
  inSight: Choices,
): Promise<Partial<Choices> | undefined> {
  try {
    const kept = note(JSON.parse((await storage.get(KEY)) ?? '{}'));
    if (!kept?.isUnsent || kept.userId !== userId) return undefined;
    const heard = JSON.parse(kept.text ?? '{}') as Record<string, string | undefined>;
    const chosen = getUserPreferencesParams(inSight);
    const missed = KINDS.filter((kind) => sorted(chosen[FIELDS[kind]]) !== sorted(heard[FIELDS[kind]]));
    return Object.fromEntries(missed.map((kind) => [kind, inSight[kind]]));
  } catch {
    return undefined;
  }
}

export const forgetOlderNotes = (): void => void storage.remove(KEY).catch(() => {});
