import { toggleItem } from '@/store/shared/lists';

/** What is ticked on a picker, and whether its "Select All" switch is on. */
export type Selection<Option> = { chosen: Option[]; isAll: boolean };

export type SelectionEvent<Option> =
  | { type: 'tapped'; option: Option }
  | { type: 'allSwitched' }
  | { type: 'listGrown' }
  /** From elsewhere, such as an earlier run. */
  | { type: 'brought'; options: Option[] }
  /** The stored choice that the page started with has changed, such as when the user's own arrives late. */
  | { type: 'corrected'; before: readonly Option[]; now: readonly Option[] };

type PickerOptions<Option> = {
  /** The options that the picker offers at the moment. */
  offered: readonly Option[];
  identity: keyof Option;
};

/** Returns each option once, because the server's pages repeat some. */
const mergeOptions = <Option>(
  options: readonly Option[],
  others: readonly Option[],
  identity: keyof Option,
) => [...new Map([...options, ...others].map((option) => [option[identity], option])).values()];

/**
 * Whether exactly the offered options are chosen. Users who have also chosen others, from pages that haven't loaded
 * yet, don't want all of those pages.
 */
export function areAllOptionsSelected<Option>(
  chosen: readonly Option[],
  { offered, identity }: PickerOptions<Option>,
): boolean {
  const known = new Set(chosen.map((option) => option[identity]));
  const all = new Set(offered.map((option) => option[identity]));
  return all.size > 0 && all.size === known.size && [...all].every((one) => known.has(one));
}

export function selectionReducer<Option>(
  selection: Selection<Option>,
  event: SelectionEvent<Option>,
  setting: PickerOptions<Option>,
): Selection<Option> {
  const { chosen, isAll } = selection;
  const { offered, identity } = setting;
  const nowChosen = (options: Option[]) => ({
    chosen: options,
    isAll: areAllOptionsSelected(options, setting),
  });
  switch (event.type) {
    case 'tapped':
      return nowChosen(toggleItem(chosen, event.option, identity));
    case 'allSwitched':
      return isAll
        ? { chosen: [], isAll: false }
        : { chosen: mergeOptions(offered, chosen, identity), isAll: offered.length > 0 };
    case 'listGrown':
      // If everything is selected, further options are too.
      return isAll ? { chosen: mergeOptions(offered, chosen, identity), isAll } : selection;
    case 'brought':
      return nowChosen(mergeOptions(chosen, event.options, identity));
    case 'corrected': {
      const lacks = (options: readonly Option[]) => (one: Option) =>
        !options.some((other) => other[identity] === one[identity]);
      const { before, now } = event;
      const takenOut = before.filter(lacks(chosen));
      const added = chosen.filter(lacks([...before, ...now]));
      return nowChosen([...now.filter(lacks(takenOut)), ...added]);
    }
  }
}
