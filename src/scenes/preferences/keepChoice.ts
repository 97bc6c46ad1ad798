import { isSignedIn } from '@/account/currentUser';
import { ownPreferences } from '@/account/preferences/ownPreferences';
import { corvidApi } from '@/api/corvidApi';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { preferencesToSave } from '@/context-store/preferencesToSave';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

/** Takes over what somebody has confirmed: for this run and for the next ones. */
export function keepChoice<Kind extends PreferenceKind>(kind: Kind, chosen: Options[Kind][]): void {
  dispatchBoth(KINDS[kind].update, chosen as never);
  const record = { ...getOnboardingData(store.getState())[kind], [KINDS[kind].chosen]: chosen };
  void storeTexts([[kind, JSON.stringify(record)]]);
}

/** Tells the server of a signed-in person all that they have chosen. Nobody waits for the answer. */
export async function savePreferences(): Promise<void> {
  if (isSignedIn() && (await ownPreferences()))
    await corvidApi.captureLoggedUserPreferences(await preferencesToSave());
}
