import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { showAlert } from '@/platform/alert';
import { useConfirmation } from './useConfirmation';

vi.mock('@/platform/alert', () => ({ showAlert: vi.fn() }));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('shows one confirmation at a time, and acts only if the user confirms', async () => {
  const alert = vi.mocked(showAlert);
  const onConfirm = vi.fn(async () => {});
  let press = () => {};
  const Page = () => {
    const confirm = useConfirmation();
    press = () => confirm({ message: 'Are you sure?', confirmLabel: 'OK' }, onConfirm);
    return null;
  };
  const root = createRoot(document.createElement('div'));
  await act(async () => root.render(<Page />));
  press();
  press();
  expect(alert).toHaveBeenCalledOnce();

  await act(async () => alert.mock.lastCall?.[0].onDismiss?.());
  press();
  expect(alert).toHaveBeenCalledTimes(2);
  alert.mock.lastCall?.[0].buttons?.[0].onPress?.();
  expect(onConfirm).toHaveBeenCalledOnce();
  act(() => root.unmount());
});
