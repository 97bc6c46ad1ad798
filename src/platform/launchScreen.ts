const screenElement = document.getElementById('launch-screen');

/** The native launch screen covers the app until it has something to show. You can call both methods more than once. */
export const launchScreen = {
  /** Keeps the launch screen until `hide` is called. Otherwise, it disappears when the app first renders. */
  hold(): void {
    if (screenElement?.closest('#root')) document.body.append(screenElement);
  },
  hide: (): void => screenElement?.remove(),
};
