import { useCallback, useEffect, useRef, useState } from 'react';
import { useFocusEffect, useRoute } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import {
  arePreferencesLoaded,
  loadPreferences,
  savePreferences,
} from '@/account/preferences/userPreferences';
import { actionDispatch } from '@/context-store/contextStore';
import { getDeviceChoices } from '@/context-store/deviceChoices';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { saveChoice } from './saveChoice';
import { reportPreferenceChoice } from './preferenceEvents';
import { isPeopleKind, PREFERENCE_KINDS, type OptionTypes, type PreferenceKind } from './preferenceKinds';
import { areAllOptionsSelected, selectionReducer, type Selection, type SelectionEvent } from './selection';

const getSelectionContext = <Kind extends PreferenceKind>(kind: Kind) => ({
  availableOptions: getOnboardingData(store.getState())[kind].data as OptionTypes[Kind][],
  idField: PREFERENCE_KINDS[kind].idField as keyof OptionTypes[Kind],
});

function getChoiceInStore<Kind extends PreferenceKind>(kind: Kind): OptionTypes[Kind][] {
  const lists = getOnboardingData(store.getState())[kind] as unknown as Record<string, OptionTypes[Kind][]>;
  return lists[PREFERENCE_KINDS[kind].selectedField];
}

function createInitialSelection<Kind extends PreferenceKind>(kind: Kind): Selection<OptionTypes[Kind]> {
  const selected = getChoiceInStore(kind);
  // For actors and filmmakers, "Select All" is off at first. Their lists may reload, and it would then select everyone
  // in the new list.
  return {
    selected,
    isSelectAllOn: !isPeopleKind(kind) && areAllOptionsSelected(selected, getSelectionContext(kind)),
  };
}

export type PickerState<Kind extends PreferenceKind> = ReturnType<typeof usePicker<Kind>>;

/**
 * Manages the selection of a picker: the options that are ticked on the page. It's saved as the user's choice once they
 * confirm it, or skip the language picker.
 */
export function usePicker<Kind extends PreferenceKind>(kind: Kind) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const isInSettings = routeName === PREFERENCE_KINDS[kind].settingsPage;
  const { data: availableOptions, loading: isLoading } = useSelector(
    (state: RootState) => getOnboardingData(state)[kind],
  );
  const [selection, setSelection] = useState(() => createInitialSelection(kind));

  // This is a ref, because a quick second tap may come before the first one has rendered.
  const latestSelection = useRef(selection);
  const changeSelection = useCallback(
    (event: SelectionEvent<OptionTypes[Kind]>) => {
      latestSelection.current = selectionReducer(latestSelection.current, event, getSelectionContext(kind));
      setSelection(latestSelection.current);
      return latestSelection.current.selected;
    },
    [kind],
  );

  const lastChoiceInStore = useRef(selection.selected);
  useEffect(() => {
    // After a sign-in, the account's preferences may arrive when the user has already changed the selection. If so,
    // apply the user's changes on top.
    const applyChoiceInStore = () => {
      const [previous, current] = [lastChoiceInStore.current, getChoiceInStore(kind)];
      lastChoiceInStore.current = current;
      if (current !== previous) changeSelection({ type: 'choiceInStoreChanged', previous, current });
    };
    applyChoiceInStore();
    return store.subscribe(applyChoiceInStore);
  }, [changeSelection, kind]);
  useEffect(() => void changeSelection({ type: 'optionsLoaded' }), [changeSelection, availableOptions]);
  useEffect(() => {
    if (latestSelection.current.selected.length) return;
    // A link may open the page before the choice has been read from the device.
    void getDeviceChoices().then((choices) => {
      const savedOptions = choices[PREFERENCE_KINDS[kind].selectedField] as OptionTypes[Kind][];
      if (savedOptions.length && !latestSelection.current.selected.length)
        changeSelection({ type: 'optionsPreselected', options: savedOptions });
    });
  }, [changeSelection, kind]);

  // Used to ignore a second tap while the page closes.
  const canPress = useRef(false);
  useFocusEffect(
    useCallback(() => {
      canPress.current = true;
      return () => {
        canPress.current = false;
      };
    }, []),
  );

  // Another device may have changed the choice, so load it before the user taps "Done".
  useEffect(() => void (isInSettings && loadPreferences()), [isInSettings]);

  const [isSaving, setIsSaving] = useState(false);
  /** Loads the account's preferences before the first save, which would otherwise overwrite them. */
  async function prepareToSave(): Promise<boolean> {
    setIsSaving(true);
    const isReady = await loadPreferences();
    setIsSaving(false);
    if (!isReady && navigation.isFocused()) {
      canPress.current = true;
      showErrorMessage(SOMETHING_WENT_WRONG);
    }
    return isReady;
  }

  async function confirm({
    report,
    openNext,
  }: {
    report?: (selected: OptionTypes[Kind][]) => void;
    openNext: () => void;
  }) {
    if (!canPress.current) return;
    canPress.current = false;
    if (isInSettings && !arePreferencesLoaded() && !(await prepareToSave())) return;
    const { selected } = latestSelection.current;
    report?.(selected);
    void reportPreferenceChoice(kind, selected, routeName);
    saveChoice(kind, selected);
    if (!isInSettings) return openNext();
    if (kind === 'languages') {
      // Actors, filmmakers and trending searches depend on the languages.
      actionDispatch('CALL_ONBOARD_CASTS_CREWS_API');
      actionDispatch('INITIATE_TRENDING_SEARCH');
    }
    void savePreferences();
    navigation.whenVisible(navigation.goBack);
  }

  return {
    kind,
    routeName,
    isInSettings,
    availableOptions: availableOptions as OptionTypes[Kind][],
    isLoading,
    isSaving,
    ...selection,
    changeSelection,
    confirm,
    canPress,
  };
}
