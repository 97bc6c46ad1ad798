import type { PhoneName } from './native/device';
import { withDescendants, type View } from './native/views';

/** Android and iOS have different props for this. Pages below the front one and tabs that aren't open are inactive. */
const isHidden = ({ props }: View) =>
  props.accessibilityElementsHidden === true ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.activityState === 0 ||
  props.opacity === 0 ||
  props.display === 'none';

/** Returns the children that a screen reader can reach. A modal view, such as a dialog, hides those beside it. */
function getReachableChildren({ children }: View) {
  const heard = children.filter((child) => !isHidden(child));
  const modal = heard.findLast(({ props }) => props.accessibilityViewIsModal === true);
  return modal ? [modal] : heard;
}

const textIn = (view: View): string => String(view.props.text ?? '') + view.children.map(textIn).join('');
export const isField = ({ kind }: View) => kind.endsWith('TextInput') || kind.endsWith('TextInputView');
const isText = ({ kind }: View) => kind === 'RCTText';
const canStop = ({ props }: View) => props.accessible === true || props.focusable === true;

/** Returns the name that the view gives itself, before that of its children. */
function ownName(view: View) {
  const { accessibilityLabel, text, placeholder } = view.props;
  const words = accessibilityLabel || (isField(view) ? text || placeholder : isText(view) && textIn(view));
  return String(words || '')
    .replace(/\s+/g, ' ')
    .trim();
}

function roleOf(view: View) {
  const role = view.props.accessibilityRole ?? view.props.role;
  if (role && role !== 'none') return String(role);
  return isField(view) ? 'field' : isText(view) ? 'text' : 'group';
}

/** Returns the states that are read after the name, such as "selected". */
function statesOf({ props }: View) {
  const state = (props.accessibilityState ?? {}) as Record<string, unknown>;
  return Object.keys(state).filter((name) => state[name] === true);
}

/** Returns the labels of the actions that are available on the view itself. */
const actionsOf = ({ props }: View) =>
  ((props.accessibilityActions ?? []) as { label?: string }[]).map(({ label }) => label);

const CONTROL_ROLE = /^(button|switch|link|tab|radio|checkbox|adjustable|field) ?/;

/**
 * Returns the stops of a screen reader from top to bottom, as role, name and state: "button Hindi, selected".
 *
 * On an iPhone, an accessible view is a single stop, and a button inside it is "out of reach". Android stops at
 * everything focusable, even inside such a view, and at any text that isn't part of another stop.
 */
export function getScreenReaderStops(page: View, phone: PhoneName): string[] {
  const isAndroid = phone === 'android';

  const namesIn = (view: View): string[] =>
    getReachableChildren(view)
      .filter((child) => !isAndroid || !canStop(child))
      .flatMap((child) => ownName(child) || namesIn(child));

  const stopsAt = (view: View, isSpokenFor: boolean): string[] => {
    const isStop = isAndroid
      ? canStop(view) || (!isSpokenFor && ownName(view) !== '')
      : view.props.accessible === true;
    let inside = getReachableChildren(view).flatMap((child) => stopsAt(child, isSpokenFor || isStop));
    if (!isStop) return inside;
    if (!isAndroid)
      inside = inside
        .filter(
          (stop) => CONTROL_ROLE.test(stop) && !actionsOf(view).includes(stop.replace(CONTROL_ROLE, '')),
        )
        .map((stop) => `out of reach: ${stop}`);
    const name = ownName(view) || namesIn(view).join(', ');
    // A button without a name still counts, as that's a bug. Empty texts and mere containers don't.
    if (!name && (inside.length > 0 || isText(view))) return inside;
    return [[`${roleOf(view)} ${name}`.trim(), ...statesOf(view)].join(', '), ...inside];
  };
  const popup = withDescendants(page).findLast(({ kind }) => kind.endsWith('ModalHostView'));
  return stopsAt(popup ?? page, false);
}
