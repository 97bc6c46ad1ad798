import { createContext, useContext, useEffect, useRef, type FocusEvent } from 'react';
import { Animated, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

// Metro puts this in the place of react-native-screens in a browser. That package takes a covered page out of the
// layout there, so its lists measure every row as empty and come back in one heap.

type PageProps = ViewProps & { activityState?: number };

const COVERED = 0;
const ON_TOP = 2;

const IsCovered = createContext(false);

/** Whether another page hides this one wholly. What moves by itself goes on there, unless it is stopped. */
export const useIsCovered = (): boolean => useContext(IsCovered);

function Page({ activityState, style, ...page }: PageProps) {
  const isCovered = activityState === COVERED;
  return (
    <IsCovered value={isCovered}>
      <View
        {...page}
        {...useFocusOfBefore(activityState === ON_TOP)}
        style={[style, isCovered && styles.covered]}
      />
    </IsCovered>
  );
}

/** Brings a keyboard back to where it was when another page came, as phones do. A finger leaves no focus to see. */
function useFocusOfBefore(isOnTop: boolean): object {
  const focused = useRef<HTMLElement>(undefined);
  useEffect(() => {
    // Who has come by a tab bar, or by the keys beside the phone, is still there.
    const isElsewhere = document.activeElement?.closest(PAGE)?.contains(focused.current ?? null);
    if (isOnTop && !isElsewhere && document.hasFocus()) focused.current?.focus({ preventScroll: true });
  }, [isOnTop]);
  return {
    dataSet: { page: '' },
    onFocus({ target, currentTarget }: FocusEvent<HTMLElement>) {
      // React also tells of what pop-ups hold. A text field would bring up the keyboard of a phone.
      if (currentTarget.contains(target))
        focused.current = target.matches(':focus-visible:not(input, textarea)') ? target : undefined;
    },
  };
}

const PAGE = '[data-page]';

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
