import { Dimensions } from 'react-native';
import { reloadAppAsync } from 'expo';
import { expect, test, vi } from 'vitest';

vi.mock('expo', () => ({ reloadAppAsync: vi.fn(async () => {}) }));

test('restarts the app when the display size changes, but not when the phone rotates', async () => {
  const listen = vi.spyOn(Dimensions, 'addEventListener');
  await import('./displaySize.native');
  const [, hear] = listen.mock.calls[0];
  const { window, screen } = { window: Dimensions.get('window'), screen: Dimensions.get('screen') };
  hear({ window: { ...window, width: window.height, height: window.width }, screen });
  expect(reloadAppAsync).not.toHaveBeenCalled();
  hear({ window: { ...window, scale: window.scale * 1.2 }, screen });
  expect(reloadAppAsync).toHaveBeenCalledOnce();
});
