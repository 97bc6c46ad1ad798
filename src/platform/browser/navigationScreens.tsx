import { createContext, useContext } from 'react';
import { Animated, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

// Metro puts this in the place of react-native-screens in a browser. That package takes a covered page out of the
// layout there, so its lists measure every row as empty and come back in one heap.

type PageProps = ViewProps & { activityState?: number };

const COVERED = 0;

const IsCovered = createContext(false);

/** Whether another page hides this one wholly. What moves by itself goes on there, unless it is stopped. */
export const useIsCovered = (): boolean => useContext(IsCovered);

function Page({ activityState, style, ...page }: PageProps) {
  const isCovered = activityState === COVERED;
  return (
    <IsCovered value={isCovered}>
      <View {...page} style={[style, isCovered && styles.covered]} />
    </IsCovered>
  );
}

export const Screen = Animated.createAnimatedComponent(Page);
export const ScreenContainer = View;

const styles = StyleSheet.create({
  /** It keeps its size, but is not painted, and neither keyboard nor screen reader find it. */
  covered: {
    visibility: 'hidden',
    contentVisibility: 'hidden',
    // A list that is on its way to its top arrives there first.
    transitionProperty: 'content-visibility',
    transitionDuration: '1s',
    transitionBehavior: 'allow-discrete',
  } as ViewStyle,
});
