import { useRef, useState, type ReactNode } from 'react';
import { Dimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { useWindowPlace } from './useWindowPlace';

type WhenNearProps = {
  /** What the content will be high, so that nothing moves when it comes. */
  height: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Draws its content when somebody comes within a screen of it, and keeps the place until then. */
export function WhenNear({ height, style, children }: WhenNearProps) {
  const view = useRef<View>(null);
  const [isNear, setIsNear] = useState(false);
  useWindowPlace(
    view,
    (place) => {
      const screen = Dimensions.get('window').height;
      // While a film fills the screen, the rest of its page has no size.
      if (place.height > 0 && place.y < 2 * screen && place.y + place.height > -screen) setIsNear(true);
    },
    !isNear,
  );
  return (
    <View ref={view} collapsable={false} style={[{ minHeight: height }, style]}>
      {isNear && children}
    </View>
  );
}
