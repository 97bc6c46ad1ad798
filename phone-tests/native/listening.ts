import type { Device } from './device';
import type { View, Views } from './views';

export type Listening = ReturnType<typeof listeningTo>;

/** What somebody does who hears the screen, and what a video of YouTube would talk over them. */
export function listeningTo(device: Device, views: Views, emit: (event: string, answer: never) => void) {
  const isAndroid = device.name === 'android';
  const newest = (fits: (view: View) => boolean) => views.all().findLast(fits)!;
  return {
    begin() {
      device.hasScreenReader = true;
      emit(isAndroid ? 'touchExplorationDidChange' : 'screenReaderChanged', true as never);
    },
    /** For buttons that something covers: without an answer of its own, an iPhone would touch what lies over them. */
    press: (name: string) =>
      views.send(
        newest(({ props }) => props.accessibilityLabel === name),
        isAndroid ? 'topClick' : 'topAccessibilityTap',
        {},
      ),
    /** YouTube has opened the video on the page. Answers what the app wants of it then. */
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
