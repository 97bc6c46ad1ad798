const screen = document.getElementById('launch-screen');

/** The picture that covers the app until it has something to show. Both calls may come any number of times. */
export const launchScreen = {
  /** Without it the picture goes with the first thing that React draws, as it does on a phone. */
  hold(): void {
    if (screen?.closest('#root')) document.body.append(screen);
  },
  hide: (): void => screen?.remove(),
};
