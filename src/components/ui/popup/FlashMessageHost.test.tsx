import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { showErrorMessage, showSuccessMessage } from '@/utils/flashMessages';
import { FlashMessageHost } from './FlashMessageHost';

vi.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0 }) }));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('a banner that comes just when the one before it goes is shown all the same', async () => {
  vi.useFakeTimers();
  const app = document.createElement('div');
  const root = createRoot(app);
  await act(async () => root.render(<FlashMessageHost />));
  await act(async () => showSuccessMessage('We have sent you a code'));
  await act(async () => {
    showErrorMessage('That went wrong');
    // The time of the old one is over before the new one is drawn.
    vi.advanceTimersByTime(3000);
  });
  expect(app.textContent).toBe('That went wrong');
  await act(async () => vi.advanceTimersByTime(3000));
  expect(app.textContent).toBe('');
  act(() => root.unmount());
  vi.useRealTimers();
});
