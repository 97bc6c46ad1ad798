import { createContext, useContext, useEffect, useRef, type FocusEvent } from 'react';
import { Animated, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

// Metro replaces react-native-screens with this in browsers. That package removes covered pages from the layout there,
// so their lists measure every row as empty, and come back in a heap.

type PageProps = ViewProps & { activityState?: number };

const COVERED = 0;
const ON_TOP = 2;

const IsCovered = createContext(false);

/**
 * Whether another page completely covers this one. Anything that moves by itself keeps running there unless stopped.
 */
export const useIsCovered = (): boolean => useContext(IsCovered);

function Page({ activityState, style, ...page }: PageProps) {
  const isCovered = activityState === COVERED;
  return (
    <IsCovered value={isCovered}>
      <View
        {...page}
        {...useRestoredFocus(activityState === ON_TOP)}
        style={[style, isCovered && styles.covered]}
      />
    </IsCovered>
  );
}

/** Restores keyboard focus when the page is on top again, as phones do. Touches leave no visible focus. */
function useRestoredFocus(isOnTop: boolean): object {
  const focused = useRef<HTMLElement>(undefined);
  useEffect(() => {
    // Don't take the focus from a tab bar around the page, or from the controls beside the phone.
    const isElsewhere = document.activeElement?.closest(PAGE)?.contains(focused.current ?? null);
    if (isOnTop && !isElsewhere && document.hasFocus()) focused.current?.focus({ preventScroll: true });
  }, [isOnTop]);
  return {
    dataSet: { page: '' },
    onFocus({ target, currentTarget }: FocusEvent<HTMLElement>) {
      // React also reports focus inside pop-ups. Text fields are left out, as they would open a phone's keyboard.
      if (currentTarget.contains(target))
        focused.current = target.matches(':focus-visible:not(input, textarea)') ? target : undefined;
    },
  };
}

const PAGE = '[data-page]';

export const Screen = Animated.createAnimatedComponent(Page);
export const ScreenContainer = View;

const styles = StyleSheet.create({
  /** Keeps its size, but isn't painted, and can't be reached by keyboards and screen readers. */
  covered: {
    visibility: 'hidden',
    contentVisibility: 'hidden',
    // Lets a list that is scrolling to its top get there first.
    transitionProperty: 'content-visibility',
    transitionDuration: '1s',
    transitionBehavior: 'allow-discrete',
  } as ViewStyle,
});
