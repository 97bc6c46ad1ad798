import { noteChoice } from '@/account/preferences/ownPreferences';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { writeWaiting } from '@/store/keepOnDevice';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

/** Takes over what somebody has confirmed: for this run and for the next ones. */
export function keepChoice<Kind extends PreferenceKind>(kind: Kind, chosen: Options[Kind][]): void {
  const list = KINDS[kind].chosen;
  const before = getOnboardingData(store.getState())[kind] as unknown as Record<string, Options[Kind][]>;
  // Whoever leaves a page out has not decided against what they may have chosen elsewhere.
  if (chosen.length || before[list].length) noteChoice({ [list]: chosen });
  dispatchBoth(KINDS[kind].update, chosen as never);
  const record = { ...getOnboardingData(store.getState())[kind], [list]: chosen };
  // What a sign-in has brought a moment ago may still wait to be written, and would replace the choice.
  writeWaiting();
  void storeTexts([[kind, JSON.stringify(record)]]);
}
