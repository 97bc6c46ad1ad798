import { useRef, useState, type ReactNode } from 'react';
import { Dimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { useWindowRectListener } from './useWindowRectListener';

type LazyViewProps = {
  /** The height of the content, so that nothing shifts when it renders. */
  height: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Reserves space for its content, which renders once that space is less than a screen's height away. */
export function LazyView({ height, style, children }: LazyViewProps) {
  const view = useRef<View>(null);
  const [isNear, setIsNear] = useState(false);
  useWindowRectListener(
    view,
    (rect) => {
      const windowHeight = Dimensions.get('window').height;
      // Ignore hidden views, which have no height.
      if (rect.height > 0 && rect.y < 2 * windowHeight && rect.y + rect.height > -windowHeight)
        setIsNear(true);
    },
    { isEnabled: !isNear },
  );
  return (
    <View ref={view} collapsable={false} style={[{ minHeight: height }, style]}>
      {isNear && children}
    </View>
  );
}
