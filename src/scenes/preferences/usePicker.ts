import { useCallback, useEffect, useRef, useState } from 'react';
import { useFocusEffect, useRoute } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { arePreferencesKnown, loadPreferences, savePreferences } from '@/account/preferences/userPreferences';
import { actionDispatch } from '@/context-store/contextStore';
import { getDeviceChoices } from '@/context-store/deviceChoices';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { saveChoice } from './saveChoice';
import { reportChoice } from './preferenceEvents';
import { isPeople, KINDS, type Options, type PreferenceKind } from './preferenceKinds';
import { areAllOptionsSelected, selectionReducer, type Selection, type SelectionEvent } from './selection';

const getPickerOptions = <Kind extends PreferenceKind>(kind: Kind) => ({
  offered: getOnboardingData(store.getState())[kind].data as Options[Kind][],
  identity: KINDS[kind].identity as keyof Options[Kind],
});

function getSavedChoice<Kind extends PreferenceKind>(kind: Kind): Options[Kind][] {
  const lists = getOnboardingData(store.getState())[kind] as unknown as Record<string, Options[Kind][]>;
  return lists[KINDS[kind].chosen];
}

function createSelection<Kind extends PreferenceKind>(kind: Kind): Selection<Options[Kind]> {
  const chosen = getSavedChoice(kind);
  // Actors and filmmakers are about to reload, and the switch must not select the new ones.
  return { chosen, isAll: !isPeople(kind) && areAllOptionsSelected(chosen, getPickerOptions(kind)) };
}

export type Picker<Kind extends PreferenceKind> = ReturnType<typeof usePicker<Kind>>;

/** Manages what is ticked on a picker. Nothing reaches the stores, the device or the server until it is confirmed. */
export function usePicker<Kind extends PreferenceKind>(kind: Kind) {
  const navigation = useAppNavigation();
  const { name: pageName } = useRoute();
  const isSettings = pageName === KINDS[kind].settingsPage;
  const { data: offered, loading: isLoading } = useSelector(
    (state: RootState) => getOnboardingData(state)[kind],
  );
  const [selection, setSelection] = useState(() => createSelection(kind));

  // A second quick tap may come before the first one has rendered.
  const latest = useRef(selection);
  const change = useCallback(
    (event: SelectionEvent<Options[Kind]>) => {
      latest.current = selectionReducer(latest.current, event, getPickerOptions(kind));
      setSelection(latest.current);
      return latest.current.chosen;
    },
    [kind],
  );

  const begunWith = useRef(selection.chosen);
  useEffect(() => {
    // Preferences from a sign-in may arrive after the user has ticked something. Keep those changes on top.
    const correct = () => {
      const [before, now] = [begunWith.current, getSavedChoice(kind)];
      begunWith.current = now;
      if (now !== before) change({ type: 'corrected', before, now });
    };
    correct();
    return store.subscribe(correct);
  }, [change, kind]);
  useEffect(() => void change({ type: 'listGrown' }), [change, offered]);
  useEffect(() => {
    if (latest.current.chosen.length) return;
    // A link may open the page before the stored choice has been read.
    void getDeviceChoices().then((preferences) => {
      const kept = preferences[KINDS[kind].chosen] as Options[Kind][];
      if (kept.length && !latest.current.chosen.length) change({ type: 'brought', options: kept });
    });
  }, [change, kind]);

  // A second press may come while the page closes.
  const isOpen = useRef(false);
  useFocusEffect(
    useCallback(() => {
      isOpen.current = true;
      return () => {
        isOpen.current = false;
      };
    }, []),
  );

  // Another device may have changed the choice, so load it before the user presses "Done".
  useEffect(() => void (isSettings && loadPreferences()), [isSettings]);

  const [isSaving, setIsSaving] = useState(false);
  /** For accounts whose preferences haven't loaded yet: the selection would overwrite all of them. */
  async function isReadyToSave(): Promise<boolean> {
    setIsSaving(true);
    const isReady = await loadPreferences();
    setIsSaving(false);
    if (!isReady && navigation.isFocused()) {
      isOpen.current = true;
      showErrorMessage(SOMETHING_WENT_WRONG);
    }
    return isReady;
  }

  /** Saves the choice and leaves: back from the settings, or on to the next page of the onboarding. */
  async function confirm({
    report,
    openNext,
  }: {
    report?: (chosen: Options[Kind][]) => void;
    openNext: () => void;
  }) {
    if (!isOpen.current) return;
    isOpen.current = false;
    if (isSettings && !arePreferencesKnown() && !(await isReadyToSave())) return;
    const { chosen } = latest.current;
    report?.(chosen);
    void reportChoice(kind, chosen, pageName);
    saveChoice(kind, chosen);
    if (!isSettings) return openNext();
    if (kind === 'languages') {
      // Actors, filmmakers and searches depend on the languages.
      actionDispatch('CALL_ONBOARD_CASTS_CREWS_API');
      actionDispatch('INITIATE_TRENDING_SEARCH');
    }
    void savePreferences();
    navigation.whenInFront(navigation.goBack);
  }

  return {
    kind,
    pageName,
    isSettings,
    offered: offered as Options[Kind][],
    isLoading,
    isSaving,
    ...selection,
    change,
    confirm,
    isOpen,
  };
}
