import type { Device } from './device';
import type { View, Views } from './views';

export type ScreenReaderUser = ReturnType<typeof simulateScreenReader>;

/** Simulates a screen reader user, and the YouTube player. */
export function simulateScreenReader(
  device: Device,
  views: Views,
  emit: (event: string, answer: never) => void,
) {
  const isAndroid = device.name === 'android';
  const newest = (fits: (view: View) => boolean) => views.all().findLast(fits)!;
  return {
    begin() {
      device.hasScreenReader = true;
      emit(isAndroid ? 'touchExplorationDidChange' : 'screenReaderChanged', true as never);
    },
    /** For covered buttons. Unless the button handles this itself, an iPhone would tap what covers it. */
    press: (name: string) =>
      views.send(
        newest(({ props }) => props.accessibilityLabel === name),
        isAndroid ? 'topClick' : 'topAccessibilityTap',
        {},
      ),
    /** Reports that the page's YouTube player is ready. Returns a function that lists the app's commands to it. */
    openYouTube() {
      views.commands.length = 0;
      const data = JSON.stringify({ eventType: 'playerReady' });
      views.send(
        newest(({ kind }) => kind === 'RNCWebView'),
        'topMessage',
        { data, url: 'about:blank' },
      );
      return () => views.commands.filter((command) => /playVideo|pauseVideo/.test(command));
    },
  };
}
