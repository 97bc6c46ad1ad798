import type { StoredUserPreferences } from '@/constants/records';
import type { ChoiceSyncState } from '@/context-store/types';
import { toUserChoices } from '@/store/shared/pickers';
import type { UserChoices, LanguageOption } from '@/store/types';
import { removeDuplicates } from '@/utils/title/titleIdentity';

const NO_CHOICES = toUserChoices({});
const withoutEmptyLists = (choices: UserChoices) =>
  Object.fromEntries(Object.entries(choices).filter(([, chosen]) => chosen.length)) as Partial<UserChoices>;

/** Leaves out every kind of choice, such as genres, that `excluded` contains. */
export const withoutKinds = (choices: Partial<UserChoices>, excluded: Partial<UserChoices>) =>
  Object.fromEntries(Object.entries(choices).filter(([kind]) => !(kind in excluded))) as Partial<UserChoices>;

/** Adds new ratings to the earlier ones, because users rate titles one by one. A title keeps only its latest rating. */
function mergeRatings(previousChoices: UserChoices, newRatings: Partial<UserChoices>) {
  const { likedMoviesOrShows: liked = [], dislikedMoviesOrShows: disliked = [] } = newRatings;
  const rated = [...liked, ...disliked];
  return {
    likedMoviesOrShows: [...removeDuplicates(previousChoices.likedMoviesOrShows, rated), ...liked],
    dislikedMoviesOrShows: [...removeDuplicates(previousChoices.dislikedMoviesOrShows, rated), ...disliked],
  };
}

/**
 * Returns the user's choices, and which of them the server hasn't received yet.
 *
 * - Other devices also save choices, so those on this phone only override the server's until they have been sent.
 * - A guest's choices of one kind, such as genres, move to the account if its user hasn't made that choice yet.
 * - Choices that another account left on this phone are ignored.
 */
export function mergeChoices({
  userKey,
  stored = {},
  deviceChoices,
  syncState: { holder: ownerKey, unsent },
  defaultLanguages,
}: {
  /** "" for a guest. */
  userKey: string;
  /** From the server. */
  stored?: StoredUserPreferences;
  deviceChoices: UserChoices;
  syncState: Pick<ChoiceSyncState, 'holder' | 'unsent'>;
  defaultLanguages: LanguageOption[];
}): { chosen: UserChoices; unsent: Partial<UserChoices> } {
  const receivedChoices = toUserChoices(stored);
  // If the server's record has languages, it's complete, and an empty list means that the user has chosen nothing.
  // Otherwise, ignore empty lists.
  const serverChoices = receivedChoices.selectedLanguages.length
    ? receivedChoices
    : withoutEmptyLists(receivedChoices);
  const hasOtherUsersChoices = ownerKey !== '' && ownerKey !== userKey;
  const baseChoices = hasOtherUsersChoices
    ? { ...NO_CHOICES, selectedLanguages: defaultLanguages }
    : deviceChoices;
  const choicesToSend = { ...withoutKinds(unsent[''] ?? {}, serverChoices), ...unsent[userKey] };
  const merged = { ...baseChoices, ...serverChoices };
  return {
    chosen: { ...merged, ...choicesToSend, ...mergeRatings(merged, choicesToSend) },
    unsent: choicesToSend,
  };
}
