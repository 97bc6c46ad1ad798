import type { Device } from './device';
import type { ViewSystem } from './views';

export type ScreenReader = ReturnType<typeof simulateScreenReader>;

export function simulateScreenReader(
  device: Device,
  views: ViewSystem,
  emit: (event: string, value: never) => void,
) {
  const isAndroid = device.platform === 'android';
  const findNewestView = (name: string) =>
    views.getAllViews().findLast(({ props }) => props.accessibilityLabel === name)!;
  return {
    turnOn() {
      device.isScreenReaderOn = true;
      emit(isAndroid ? 'touchExplorationDidChange' : 'screenReaderChanged', true as never);
    },
    /**
     * Presses a button with the screen reader, even if it's covered. Buttons must handle `topAccessibilityTap` for this,
     * because iPhones would otherwise tap the view that covers the button.
     */
    press: (name: string) =>
      views.send(findNewestView(name), isAndroid ? 'topClick' : 'topAccessibilityTap', {}),
  };
}
