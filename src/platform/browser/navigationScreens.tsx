import { createContext, useContext, useEffect, useRef, type FocusEvent } from 'react';
import { Animated, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

// In browsers, Metro replaces react-native-screens with this module. The package would remove covered pages from the
// layout, so their lists would measure every row as empty, and then draw all rows in the same position.

type PageProps = ViewProps & { activityState?: number };

const COVERED = 0;
const ON_TOP = 2;

const IsCoveredContext = createContext(false);

/** Whether another page completely covers this one. If so, stop its animations, because they would keep running. */
export const useIsCovered = (): boolean => useContext(IsCoveredContext);

function Page({ activityState, style, ...pageProps }: PageProps) {
  const isCovered = activityState === COVERED;
  return (
    <IsCoveredContext value={isCovered}>
      <View
        {...pageProps}
        {...useFocusRestoringProps(activityState === ON_TOP)}
        style={[style, isCovered && styles.covered]}
      />
    </IsCoveredContext>
  );
}

/** Restores keyboard focus when the page is on top again, as phones do. Focus from a touch isn't restored. */
function useFocusRestoringProps(isOnTop: boolean): object {
  const lastFocused = useRef<HTMLElement>(undefined);
  useEffect(() => {
    // Don't take the focus from a tab bar around the page, or from the controls beside the phone.
    const isFocusInOrAroundPage = document.activeElement
      ?.closest(PAGE_SELECTOR)
      ?.contains(lastFocused.current ?? null);
    if (isOnTop && !isFocusInOrAroundPage && document.hasFocus())
      lastFocused.current?.focus({ preventScroll: true });
  }, [isOnTop]);
  return {
    dataSet: { page: '' },
    onFocus({ target, currentTarget }: FocusEvent<HTMLElement>) {
      // React also reports focus inside pop-ups, which `contains` rules out. Text fields are left out, because
      // restoring their focus would open the keyboard on a phone.
      if (currentTarget.contains(target))
        lastFocused.current = target.matches(':focus-visible:not(input, textarea)') ? target : undefined;
    },
  };
}

const PAGE_SELECTOR = '[data-page]';

export const Screen = Animated.createAnimatedComponent(Page);
export const ScreenContainer = View;

const styles = StyleSheet.create({
  /** Keeps the page's size, but hides it from view, keyboards and screen readers. */
  covered: {
    visibility: 'hidden',
    contentVisibility: 'hidden',
    // Without this delay, a list that is scrolling to its top would stop on the way.
    transitionProperty: 'content-visibility',
    transitionDuration: '1s',
    transitionBehavior: 'allow-discrete',
  } as ViewStyle,
});
