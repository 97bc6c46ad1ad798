// eslint-disable-next-line no-restricted-imports -- this is what everybody else takes instead
import { TouchableOpacity, type TouchableOpacityProps } from 'react-native';

export type TouchableProps = Omit<TouchableOpacityProps, 'activeOpacity' | 'delayPressIn'> & {
  /** As one element, a card would hide its buttons from screen readers. One of them opens what the card opens. */
  holdsButtons?: boolean;
};

/** Whatever answers to a finger. It all dims alike, and is a button unless it says otherwise. */
export const Touchable = ({ holdsButtons = false, ...touchable }: TouchableProps) => (
  <TouchableOpacity
    accessible={!holdsButtons}
    focusable={!holdsButtons}
    accessibilityRole={touchable.onPress && !holdsButtons ? 'button' : undefined}
    activeOpacity={0.7}
    {...touchable}
  />
);
