import { toggled } from '@/store/shared/lists';

/** What is ticked on a picker, and whether its "Select All" switch is on. */
export type Selection<Option> = { chosen: Option[]; isAll: boolean };

export type SelectionEvent<Option> =
  | { type: 'tapped'; option: Option }
  | { type: 'allSwitched' }
  | { type: 'listGrown' }
  /** From elsewhere, such as an earlier run. */
  | { type: 'brought'; options: Option[] };

type Setting<Option> = {
  /** What the picker offers at the moment. */
  offered: readonly Option[];
  identity: keyof Option;
  /** The switch turns by itself when the last option is ticked or the first one unticked. */
  switchFollows: boolean;
};

export const holds = <Option>(options: readonly Option[], option: Option, identity: keyof Option) =>
  option[identity] != null && options.some((other) => other[identity] === option[identity]);

const joined = <Option>(chosen: Option[], options: readonly Option[], identity: keyof Option) => [
  ...chosen,
  ...options.filter((option) => !holds(chosen, option, identity)),
];

/** Equal numbers alone do not do: somebody can have chosen as many others, which are not on the list yet. */
export const isEverything = <Option>(
  chosen: readonly Option[],
  { offered, identity }: Pick<Setting<Option>, 'offered' | 'identity'>,
) =>
  offered.length > 0 &&
  offered.length === chosen.length &&
  offered.every((option) => holds(chosen, option, identity));

export function selectionAfter<Option>(
  selection: Selection<Option>,
  event: SelectionEvent<Option>,
  setting: Setting<Option>,
): Selection<Option> {
  const { chosen, isAll } = selection;
  const { offered, identity, switchFollows } = setting;
  const nowChosen = (options: Option[], isOn = isAll): Selection<Option> => ({
    chosen: options,
    isAll: switchFollows ? isEverything(options, setting) : isOn,
  });
  switch (event.type) {
    case 'tapped':
      return nowChosen(toggled(chosen, event.option, identity));
    case 'allSwitched':
      return nowChosen(isAll ? [] : [...offered], !isAll);
    case 'listGrown':
      // Whoever wants all of them wants the further ones as well.
      return isAll && switchFollows ? nowChosen(joined(chosen, offered, identity)) : selection;
    case 'brought':
      return nowChosen(joined(chosen, event.options, identity));
  }
}
