import type { StoredUserPreferences } from '@/constants/records';
import type { ChoiceNotes } from '@/context-store/types';
import { toChoices } from '@/store/shared/pickers';
import type { Choices, LanguageOption } from '@/store/types';
import { removeDuplicates } from '@/utils/title/titleIdentity';

const NOTHING = toChoices({});
const filled = (choices: Choices) =>
  Object.fromEntries(Object.entries(choices).filter(([, chosen]) => chosen.length)) as Partial<Choices>;

export const without = (choices: Partial<Choices>, others: Partial<Choices>) =>
  Object.fromEntries(Object.entries(choices).filter(([kind]) => !(kind in others))) as Partial<Choices>;

/** Titles are rated one by one, so ratings made here join those on the server. A title's later rating wins. */
function joinedRatings(before: Choices, later: Partial<Choices>) {
  const { likedMoviesOrShows: liked = [], dislikedMoviesOrShows: disliked = [] } = later;
  const rated = [...liked, ...disliked];
  return {
    likedMoviesOrShows: [...removeDuplicates(before.likedMoviesOrShows, rated), ...liked],
    dislikedMoviesOrShows: [...removeDuplicates(before.dislikedMoviesOrShows, rated), ...disliked],
  };
}

/**
 * Returns the user's choices, and which of them the server has yet to receive. Other devices save their choices too, so
 * the server's answer counts, and only choices confirmed on this phone override it. A guest's choices go to an account
 * that has none of that kind. Choices that another account left on this phone are dropped.
 */
export function mergeChoices({
  person,
  stored = {},
  inSight,
  notes: { holder, unsent },
  regional,
}: {
  /** "" for a guest. */
  person: string;
  stored?: StoredUserPreferences;
  inSight: Choices;
  notes: Pick<ChoiceNotes, 'holder' | 'unsent'>;
  /** The region's default languages. */
  regional: LanguageOption[];
}): { chosen: Choices; unsent: Partial<Choices> } {
  const answered = toChoices(stored);
  // A complete record has languages. Its empty lists mean that nothing is chosen.
  const known = answered.selectedLanguages.length ? answered : filled(answered);
  const isOfAnother = holder !== '' && holder !== person;
  const before = isOfAnother ? { ...NOTHING, selectedLanguages: regional } : inSight;
  const toSend = { ...without(unsent[''] ?? {}, known), ...unsent[person] };
  const told = { ...before, ...known };
  return { chosen: { ...told, ...toSend, ...joinedRatings(told, toSend) }, unsent: toSend };
}
