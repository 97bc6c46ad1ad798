import { isSignedIn } from '@/account/currentUser';
import { arePreferencesKnown, noteChoice } from '@/account/preferences/ownPreferences';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { writeWaiting } from '@/store/keepOnDevice';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

/** Takes over what somebody has confirmed: for this run and for the next ones. */
export function keepChoice<Kind extends PreferenceKind>(kind: Kind, chosen: Options[Kind][]): void {
  const { chosen: list, identity } = KINDS[kind];
  const before = getOnboardingData(store.getState())[kind] as unknown as Record<string, Options[Kind][]>;
  const idsOf = (options: Options[Kind][]) =>
    options
      .map((option) => option[identity as keyof Options[Kind]])
      .sort()
      .join();
  // Whoever leaves a page as it was has not decided against what they may have chosen elsewhere. A guest has no other
  // device, and makes what is in sight their own.
  const isAsBefore = idsOf(chosen) === idsOf(before[list]);
  const hasAccount = isSignedIn() && arePreferencesKnown();
  if (!isAsBefore || (chosen.length > 0 && !hasAccount)) noteChoice({ [list]: chosen });
  dispatchBoth(KINDS[kind].update, chosen as never);
  const record = { ...getOnboardingData(store.getState())[kind], [list]: chosen };
  // What a sign-in has brought a moment ago may still wait to be written, and would replace the choice.
  writeWaiting();
  void storeTexts([[kind, JSON.stringify(record)]]);
}
