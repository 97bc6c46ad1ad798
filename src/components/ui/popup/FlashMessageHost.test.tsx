import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { showErrorMessage, showSuccessMessage } from '@/utils/flashMessages';
import { FlashMessageHost } from './FlashMessageHost';

vi.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0 }) }));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

async function renderHost() {
  vi.useFakeTimers();
  const app = document.createElement('div');
  const root = createRoot(app);
  await act(async () => root.render(<FlashMessageHost />));
  onTestFinished(() => {
    act(() => root.unmount());
    vi.useRealTimers();
  });
  return app;
}

const wait = (time: number) => act(async () => vi.advanceTimersByTime(time));

test('shows a message that arrives just as the previous one expires', async () => {
  const app = await renderHost();
  await act(async () => showSuccessMessage('We have sent you a code'));
  await act(async () => {
    showErrorMessage('That went wrong');
    // The old message expires before the new one renders.
    vi.advanceTimersByTime(3000);
  });
  expect(app.textContent).toBe('That went wrong');
  await wait(3000);
  expect(app.textContent).toBe('');
});

test.each([
  ['a short message', 2500, 'Something went wrong, please try again.'],
  [
    'a long message',
    6166,
    'If you’ve paid for Plus Pack, it will start as soon as your bank confirms the payment.',
  ],
  ["a message with the user's own email address", 2500, 'asha@strimzo.example is already registered'],
])('shows %s for %i ms', async (_case, time, message) => {
  const app = await renderHost();
  await act(async () => showErrorMessage(message));
  await wait(time - 1);
  expect(app.textContent).toBe(message);
  await wait(1000);
  expect(app.textContent).toBe('');
});

test('keeps a message with a contact address until the user closes it, even if a newer one covers it', async () => {
  const app = await renderHost();
  const message = 'Please email us at help@strimzo.example.';
  await act(async () => showErrorMessage(message));
  await wait(600_000);
  await act(async () => showSuccessMessage('Saved'));
  expect(app.textContent).toBe('Saved');
  await wait(3000);
  expect(app.textContent).toBe(message);
  await act(async () => app.querySelector<HTMLElement>('[aria-label="Close"]')?.click());
  expect(app.textContent).toBe('');
});
