import { Dimensions } from 'react-native';
import { reloadAppAsync } from 'expo';
import { expect, test, vi } from 'vitest';

vi.mock('expo', () => ({ reloadAppAsync: vi.fn(async () => {}) }));

test('restarts the app if the display size changes, but not if the phone rotates', async () => {
  const addEventListener = vi.spyOn(Dimensions, 'addEventListener');
  await import('./displaySize.native');
  const [, onChange] = addEventListener.mock.calls[0];
  const window = Dimensions.get('window');
  const screen = Dimensions.get('screen');
  onChange({ window: { ...window, width: window.height, height: window.width }, screen });
  expect(reloadAppAsync).not.toHaveBeenCalled();
  onChange({ window: { ...window, scale: window.scale * 1.2 }, screen });
  expect(reloadAppAsync).toHaveBeenCalledOnce();
});
