import type { PlatformName } from './native/device';
import { withDescendants, type View } from './native/views';

/** Whether screen readers skip the view and its children. `activityState` is 0 for covered pages and unselected tabs. */
const isHidden = ({ props }: View) =>
  props.accessibilityElementsHidden === true ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.activityState === 0 ||
  props.opacity === 0 ||
  props.display === 'none';

/** Returns the children that a screen reader can reach. A modal view, such as a dialog, hides its siblings. */
function getReachableChildren({ children }: View) {
  const visibleChildren = children.filter((child) => !isHidden(child));
  const modal = visibleChildren.findLast(({ props }) => props.accessibilityViewIsModal === true);
  return modal ? [modal] : visibleChildren;
}

const getTextIn = (view: View): string =>
  String(view.props.text ?? '') + view.children.map(getTextIn).join('');
export const isTextField = ({ kind }: View) => kind.endsWith('TextInput') || kind.endsWith('TextInputView');
const isText = ({ kind }: View) => kind === 'RCTText';
const isFocusable = ({ props }: View) => props.accessible === true || props.focusable === true;

function getOwnName(view: View) {
  const { accessibilityLabel, text, placeholder } = view.props;
  const name =
    accessibilityLabel || (isTextField(view) ? text || placeholder : isText(view) && getTextIn(view));
  return String(name || '')
    .replace(/\s+/g, ' ')
    .trim();
}

function getRole(view: View) {
  const role = view.props.accessibilityRole ?? view.props.role;
  if (role && role !== 'none') return String(role);
  return isTextField(view) ? 'field' : isText(view) ? 'text' : 'group';
}

/** Returns the states that screen readers read after the name, such as "selected". */
function getStates({ props }: View) {
  const state = (props.accessibilityState ?? {}) as Record<string, unknown>;
  return Object.keys(state).filter((name) => state[name] === true);
}

const getActionLabels = ({ props }: View) =>
  ((props.accessibilityActions ?? []) as { label?: string }[]).map(({ label }) => label);

const CONTROL_ROLE = /^(button|switch|link|tab|radio|checkbox|adjustable|field) ?/;

/**
 * Returns the elements at which a screen reader stops, from top to bottom. Each has a role, a name and states, such as
 * "button Hindi, selected".
 *
 * On an iPhone, an accessible view is a single stop. Controls inside it are "out of reach", unless it offers them as
 * actions. Android also stops at focusable views inside such a view, and at text outside other stops.
 */
export function getScreenReaderStops(page: View, platform: PlatformName): string[] {
  const isAndroid = platform === 'android';

  const getNamesIn = (view: View): string[] =>
    getReachableChildren(view)
      .filter((child) => !isAndroid || !isFocusable(child))
      .flatMap((child) => getOwnName(child) || getNamesIn(child));

  const getStopsIn = (view: View, isPartOfStop = false): string[] => {
    const isStop = isAndroid
      ? isFocusable(view) || (!isPartOfStop && getOwnName(view) !== '')
      : view.props.accessible === true;
    let innerStops = getReachableChildren(view).flatMap((child) => getStopsIn(child, isPartOfStop || isStop));
    if (!isStop) return innerStops;
    if (!isAndroid)
      innerStops = innerStops
        .filter(
          (stop) =>
            CONTROL_ROLE.test(stop) && !getActionLabels(view).includes(stop.replace(CONTROL_ROLE, '')),
        )
        .map((stop) => `out of reach: ${stop}`);
    const name = getOwnName(view) || getNamesIn(view).join(', ');
    // Keep buttons without a name, so that tests detect them. Skip empty text, and containers of other stops.
    if (!name && (innerStops.length > 0 || isText(view))) return innerStops;
    return [[`${getRole(view)} ${name}`.trim(), ...getStates(view)].join(', '), ...innerStops];
  };
  const popup = withDescendants(page).findLast(({ kind }) => kind.endsWith('ModalHostView'));
  return getStopsIn(popup ?? page);
}
