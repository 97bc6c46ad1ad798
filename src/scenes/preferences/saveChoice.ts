import { isSignedIn } from '@/account/currentUser';
import { arePreferencesKnown, noteChoice } from '@/account/preferences/userPreferences';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { flushPendingWrites } from '@/store/scheduleSave';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

/** Saves a confirmed choice in the stores and on the device. */
export function saveChoice<Kind extends PreferenceKind>(kind: Kind, chosen: Options[Kind][]): void {
  const { chosen: list, identity } = KINDS[kind];
  const before = getOnboardingData(store.getState())[kind] as unknown as Record<string, Options[Kind][]>;
  const idsOf = (options: Options[Kind][]) =>
    options
      .map((option) => option[identity as keyof Options[Kind]])
      .sort()
      .join();
  // Leaving a page unchanged doesn't override a choice made on another device. Guests have no other device, so what
  // they see becomes their own choice.
  const isAsBefore = idsOf(chosen) === idsOf(before[list]);
  const hasAccount = isSignedIn() && arePreferencesKnown();
  if (!isAsBefore || (chosen.length > 0 && !hasAccount)) noteChoice({ [list]: chosen });
  dispatchBoth(KINDS[kind].update, chosen as never);
  const record = { ...getOnboardingData(store.getState())[kind], [list]: chosen };
  // Preferences from a recent sign-in may still be waiting to be written, and would overwrite the choice.
  flushPendingWrites();
  void saveOnDevice([[kind, JSON.stringify(record)]]);
}
