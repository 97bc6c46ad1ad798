import { dispatchBoth } from '@/context-store/dispatchBoth';
import { writeWaiting } from '@/store/keepOnDevice';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

/** Takes over what somebody has confirmed: for this run and for the next ones. */
export function keepChoice<Kind extends PreferenceKind>(kind: Kind, chosen: Options[Kind][]): void {
  dispatchBoth(KINDS[kind].update, chosen as never);
  const record = { ...getOnboardingData(store.getState())[kind], [KINDS[kind].chosen]: chosen };
  // What a sign-in has brought a moment ago may still wait to be written, and would replace the choice.
  writeWaiting();
  void storeTexts([[kind, JSON.stringify(record)]]);
}
