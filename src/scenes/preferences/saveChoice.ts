import { isSignedIn } from '@/account/currentUser';
import { arePreferencesLoaded, queueChoice } from '@/account/preferences/userPreferences';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { flushScheduledSaves } from '@/store/scheduleSave';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { PREFERENCE_KINDS, type OptionTypes, type PreferenceKind } from './preferenceKinds';

/** Puts the user's choice into the stores, saves it on the device, and queues it for the server if needed. */
export function saveChoice<Kind extends PreferenceKind>(kind: Kind, selected: OptionTypes[Kind][]): void {
  const { selectedField, idField } = PREFERENCE_KINDS[kind];
  const previousRecord = getOnboardingData(store.getState())[kind] as unknown as Record<
    string,
    OptionTypes[Kind][]
  >;
  const joinIds = (options: OptionTypes[Kind][]) =>
    options
      .map((option) => option[idField as keyof OptionTypes[Kind]])
      .sort()
      .join();
  // Don't queue an unchanged selection, because it could override a choice made on another device. But for guests, and
  // until an account's preferences have loaded, confirming preselected options counts as a choice.
  const isUnchanged = joinIds(selected) === joinIds(previousRecord[selectedField]);
  const hasAccountPreferences = isSignedIn() && arePreferencesLoaded();
  if (!isUnchanged || (selected.length > 0 && !hasAccountPreferences))
    queueChoice({ [selectedField]: selected });
  dispatchBoth(PREFERENCE_KINDS[kind].updateAction, selected as never);
  const record = { ...getOnboardingData(store.getState())[kind], [selectedField]: selected };
  // Preferences from a recent sign-in may still be waiting to be written, and would overwrite the choice.
  flushScheduledSaves();
  void saveOnDevice([[kind, JSON.stringify(record)]]);
}
