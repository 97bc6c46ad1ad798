import { isSignedIn } from '@/account/currentUser';
import { ownPreferences } from '@/account/preferences/ownPreferences';
import { corvidApi } from '@/api/corvidApi';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { confirmedChoices, preferencesToSave } from '@/context-store/preferencesToSave';
import { getOnboardingData, getSync } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

const hand = (kind: PreferenceKind, chosen: object[]) => dispatchBoth(KINDS[kind].update, chosen as never);

/** Takes over what somebody has confirmed: for this run and for the next ones. */
export function keepChoice<Kind extends PreferenceKind>(kind: Kind, chosen: Options[Kind][]): void {
  hand(kind, chosen);
  const record = { ...getOnboardingData(store.getState())[kind], [KINDS[kind].chosen]: chosen };
  void storeTexts([[kind, JSON.stringify(record)]]);
}

/** Gives the stores back the choice that loading the list anew has taken from them. */
export async function restoreChoice(kind: PreferenceKind): Promise<void> {
  const chosen = (await confirmedChoices())[KINDS[kind].chosen];
  if (!chosen.length) return;
  const { foryouSyncRequired } = getSync(store.getState());
  hand(kind, chosen);
  // The choice is the old one, so For You need not load anew.
  dispatchBoth('UPDATE_FORYOU_SYNC_STATUS', foryouSyncRequired);
}

/** Tells the server of a signed-in person all that they have chosen. Nobody waits for the answer. */
export async function savePreferences(): Promise<void> {
  if (isSignedIn() && (await ownPreferences()))
    await corvidApi.captureLoggedUserPreferences(await preferencesToSave());
}
