import { toggleItem } from '@/store/shared/lists';

export type Selection<Option> = { selected: Option[]; isSelectAllOn: boolean };

export type SelectionEvent<Option> =
  | { type: 'optionPressed'; option: Option }
  | { type: 'selectAllPressed' }
  | { type: 'optionsLoaded' }
  /** Options to select in addition to those tapped by the user, such as those saved on the device. */
  | { type: 'optionsPreselected'; options: Option[] }
  /** The choice in the store changed while the page was open, for example because it arrived late after a sign-in. */
  | { type: 'choiceInStoreChanged'; previous: readonly Option[]; current: readonly Option[] };

type SelectionContext<Option> = {
  availableOptions: readonly Option[];
  idField: keyof Option;
};

/** Merges options and removes duplicates, because the server may send the same option on several pages. */
const mergeOptions = <Option>(
  options: readonly Option[],
  moreOptions: readonly Option[],
  idField: keyof Option,
) => [...new Map([...options, ...moreOptions].map((option) => [option[idField], option])).values()];

/**
 * Whether exactly the available options are selected. If options from later pages are selected, too, "Select All" stays
 * off, because it would select everything on those pages as they load.
 */
export function areAllOptionsSelected<Option>(
  selected: readonly Option[],
  { availableOptions, idField }: SelectionContext<Option>,
): boolean {
  const selectedIds = new Set(selected.map((option) => option[idField]));
  const availableIds = new Set(availableOptions.map((option) => option[idField]));
  return (
    availableIds.size > 0 &&
    availableIds.size === selectedIds.size &&
    [...availableIds].every((id) => selectedIds.has(id))
  );
}

export function selectionReducer<Option>(
  selection: Selection<Option>,
  event: SelectionEvent<Option>,
  context: SelectionContext<Option>,
): Selection<Option> {
  const { selected, isSelectAllOn } = selection;
  const { availableOptions, idField } = context;
  const createSelection = (options: Option[]) => ({
    selected: options,
    isSelectAllOn: areAllOptionsSelected(options, context),
  });
  switch (event.type) {
    case 'optionPressed':
      return createSelection(toggleItem(selected, event.option, idField));
    case 'selectAllPressed':
      return isSelectAllOn
        ? { selected: [], isSelectAllOn: false }
        : {
            selected: mergeOptions(availableOptions, selected, idField),
            isSelectAllOn: availableOptions.length > 0,
          };
    case 'optionsLoaded':
      return isSelectAllOn
        ? { selected: mergeOptions(availableOptions, selected, idField), isSelectAllOn }
        : selection;
    case 'optionsPreselected':
      return createSelection(mergeOptions(selected, event.options, idField));
    case 'choiceInStoreChanged': {
      const isMissingFrom = (options: readonly Option[]) => (option: Option) =>
        !options.some((other) => other[idField] === option[idField]);
      const { previous, current } = event;
      const deselected = previous.filter(isMissingFrom(selected));
      const added = selected.filter(isMissingFrom([...previous, ...current]));
      return createSelection([...current.filter(isMissingFrom(deselected)), ...added]);
    }
  }
}
