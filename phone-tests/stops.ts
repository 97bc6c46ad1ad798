import type { PhoneName } from './native/device';
import { withAllInside, type View } from './native/views';

/** Each phone knows only its own words for this. Pages under the one in front, and tabs not chosen, are inactive. */
const isHidden = ({ props }: View) =>
  props.accessibilityElementsHidden === true ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.activityState === 0 ||
  props.opacity === 0 ||
  props.display === 'none';

/** What lies beside a view that keeps to itself, such as a dialog, is not heard either. */
function heardIn({ children }: View) {
  const heard = children.filter((child) => !isHidden(child));
  const modal = heard.findLast(({ props }) => props.accessibilityViewIsModal === true);
  return modal ? [modal] : heard;
}

const textIn = (view: View): string => String(view.props.text ?? '') + view.children.map(textIn).join('');
export const isField = ({ kind }: View) => kind.endsWith('TextInput') || kind.endsWith('TextInputView');
const isText = ({ kind }: View) => kind === 'RCTText';
const canStop = ({ props }: View) => props.accessible === true || props.focusable === true;

/** What the view says by itself, before anybody looks into it. */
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

/** What is said after the name, such as "selected". */
function statesOf({ props }: View) {
  const state = (props.accessibilityState ?? {}) as Record<string, unknown>;
  return Object.keys(state).filter((name) => state[name] === true);
}

/** What somebody can do without going into the view, by name. */
const actionsOf = ({ props }: View) =>
  ((props.accessibilityActions ?? []) as { label?: string }[]).map(({ label }) => label);

const IS_PRESSED = /^(button|switch|link|tab|radio|checkbox|adjustable|field) ?/;

/**
 * What a screen reader stops at, from top to bottom, each as its role, its name and its state: "button Hindi, selected".
 *
 * An iPhone makes one stop of an accessible view and looks no further; a button in there is "out of reach". Android stops
 * at what can have the focus, also inside such a view, and at any text that no stop around it speaks for.
 */
export function stopsIn(page: View, phone: PhoneName): string[] {
  const isAndroid = phone === 'android';

  const namesIn = (view: View): string[] =>
    heardIn(view)
      .filter((child) => !isAndroid || !canStop(child))
      .flatMap((child) => ownName(child) || namesIn(child));

  const stopsAt = (view: View, isSpokenFor: boolean): string[] => {
    const isStop = isAndroid
      ? canStop(view) || (!isSpokenFor && ownName(view) !== '')
      : view.props.accessible === true;
    let inside = heardIn(view).flatMap((child) => stopsAt(child, isSpokenFor || isStop));
    if (!isStop) return inside;
    if (!isAndroid)
      inside = inside
        .filter((stop) => IS_PRESSED.test(stop) && !actionsOf(view).includes(stop.replace(IS_PRESSED, '')))
        .map((stop) => `out of reach: ${stop}`);
    const name = ownName(view) || namesIn(view).join(', ');
    // A bare button is a stop, and a fault; an empty text is none, nor is what only holds other stops.
    if (!name && (inside.length > 0 || isText(view))) return inside;
    return [[`${roleOf(view)} ${name}`.trim(), ...statesOf(view)].join(', '), ...inside];
  };
  const popup = withAllInside(page).findLast(({ kind }) => kind.endsWith('ModalHostView'));
  return stopsAt(popup ?? page, false);
}
