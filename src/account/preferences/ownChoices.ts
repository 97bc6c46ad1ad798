import type { StoredUserPreferences } from '@/constants/records';
import type { ChoiceNotes } from '@/context-store/types';
import { choicesIn } from '@/store/shared/pickers';
import type { Choices, LanguageOption } from '@/store/types';
import { newEntries } from '@/utils/title/titleIdentity';

const NOTHING = choicesIn({});
const filled = (choices: Choices) =>
  Object.fromEntries(Object.entries(choices).filter(([, chosen]) => chosen.length)) as Partial<Choices>;

export const without = (choices: Partial<Choices>, others: Partial<Choices>) =>
  Object.fromEntries(Object.entries(choices).filter(([kind]) => !(kind in others))) as Partial<Choices>;

/** Titles are rated one by one, so ratings from here join those that the server has. Of two opinions the later one counts. */
function joinedRatings(before: Choices, later: Partial<Choices>) {
  const { likedMoviesOrShows: liked = [], dislikedMoviesOrShows: disliked = [] } = later;
  const rated = [...liked, ...disliked];
  return {
    likedMoviesOrShows: [...newEntries(before.likedMoviesOrShows, rated), ...liked],
    dislikedMoviesOrShows: [...newEntries(before.dislikedMoviesOrShows, rated), ...disliked],
  };
}

/**
 * What a person has chosen, and what of it their server has still to hear. Other devices tell the server, too, so its
 * word counts, and on top of it only what was confirmed here. A guest's choices go to an account that has none; what
 * another account has left in sight goes to nobody.
 */
export function ownChoices({
  person,
  stored = {},
  inSight,
  notes: { holder, unsent },
  regional,
}: {
  /** "" is a guest. */
  person: string;
  stored?: StoredUserPreferences;
  inSight: Choices;
  notes: Pick<ChoiceNotes, 'holder' | 'unsent'>;
  /** The languages to begin with. */
  regional: LanguageOption[];
}): { chosen: Choices; unsent: Partial<Choices> } {
  const answered = choicesIn(stored);
  // A whole record has languages, and may say that there is nothing else.
  const known = answered.selectedLanguages.length ? answered : filled(answered);
  const isOfAnother = holder !== '' && holder !== person;
  const before = isOfAnother ? { ...NOTHING, selectedLanguages: regional } : inSight;
  const toSend = { ...without(unsent[''] ?? {}, known), ...unsent[person] };
  const told = { ...before, ...known };
  return { chosen: { ...told, ...toSend, ...joinedRatings(told, toSend) }, unsent: toSend };
}
