// eslint-disable-next-line no-restricted-imports -- this is what everybody else takes instead
import { TouchableOpacity, type TouchableOpacityProps } from 'react-native';
import { touchMargin } from '@/platform/touchMargin';

export type TouchableProps = Omit<TouchableOpacityProps, 'activeOpacity' | 'delayPressIn'> & {
  /**
   * A larger place to tap for what a button in or beside it does. Screen readers go by that button: as one element,
   * this would hide whatever it holds.
   */
  isShortcut?: boolean;
};

/** Whatever answers to a finger. It all dims alike, and is a button unless it says otherwise. */
export const Touchable = ({ isShortcut = false, children, ...touchable }: TouchableProps) => (
  <TouchableOpacity
    accessible={!isShortcut}
    focusable={!isShortcut}
    accessibilityRole={touchable.onPress && !isShortcut ? 'button' : undefined}
    activeOpacity={0.7}
    {...touchable}
  >
    {touchMargin(touchable.hitSlop)}
    {children}
  </TouchableOpacity>
);
