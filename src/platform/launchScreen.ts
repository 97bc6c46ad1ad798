const screen = document.getElementById('launch-screen');

/** The launch screen covers the app until it has something to show. Both methods can be called repeatedly. */
export const launchScreen = {
  /** Without this, React's first render removes the launch screen, as on a phone. */
  hold(): void {
    if (screen?.closest('#root')) document.body.append(screen);
  },
  hide: (): void => screen?.remove(),
};
