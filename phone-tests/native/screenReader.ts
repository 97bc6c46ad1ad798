import type { Device } from './device';
import type { View, Views } from './views';

export type ScreenReader = ReturnType<typeof simulateScreenReader>;

/** Simulates the screen reader, and the YouTube player. */
export function simulateScreenReader(
  device: Device,
  views: Views,
  emit: (event: string, value: never) => void,
) {
  const isAndroid = device.platform === 'android';
  const findNewestView = (matches: (view: View) => boolean) => views.getAllViews().findLast(matches)!;
  return {
    turnOn() {
      device.hasScreenReader = true;
      emit(isAndroid ? 'touchExplorationDidChange' : 'screenReaderChanged', true as never);
    },
    /**
     * Presses a button with the screen reader, even if it's covered. Buttons must handle `topAccessibilityTap` for this,
     * because iPhones would otherwise tap the view that covers the button.
     */
    press: (name: string) =>
      views.send(
        findNewestView(({ props }) => props.accessibilityLabel === name),
        isAndroid ? 'topClick' : 'topAccessibilityTap',
        {},
      ),
    /** Tells the app that its YouTube player is ready. Returns a function that lists the app's commands to the player. */
    startYouTubePlayer() {
      views.commands.length = 0;
      const data = JSON.stringify({ eventType: 'playerReady' });
      views.send(
        findNewestView(({ kind }) => kind === 'RNCWebView'),
        'topMessage',
        { data, url: 'about:blank' },
      );
      return () => views.commands.filter((command) => /playVideo|pauseVideo/.test(command));
    },
  };
}
