import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { showAlert } from '@/platform/alert';
import { useConfirmation } from './useConfirmation';

vi.mock('@/platform/alert', () => ({ showAlert: vi.fn() }));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const alert = vi.mocked(showAlert);
const onConfirm = vi.fn(async () => {});
const dismissAlert = () => act(async () => alert.mock.lastCall?.[0].onDismiss?.());

beforeEach(() => void vi.clearAllMocks());

/** Simulates a button that asks for confirmation, and returns a function that presses it. */
async function renderButton() {
  let press = () => {};
  const Button = () => {
    const confirm = useConfirmation();
    press = () => confirm({ message: 'Are you sure?', confirmLabel: 'OK' }, onConfirm);
    return null;
  };
  const root = createRoot(document.createElement('div'));
  await act(async () => root.render(<Button />));
  onTestFinished(() => act(() => root.unmount()));
  return press;
}

test('shows one confirmation at a time', async () => {
  const press = await renderButton();
  press();
  press();
  expect(alert).toHaveBeenCalledOnce();
  await dismissAlert();
  press();
  expect(alert).toHaveBeenCalledTimes(2);
});

test('acts only if the user confirms', async () => {
  const press = await renderButton();
  press();
  await dismissAlert();
  expect(onConfirm).not.toHaveBeenCalled();
  press();
  alert.mock.lastCall?.[0].buttons?.[0].onPress?.();
  expect(onConfirm).toHaveBeenCalledOnce();
});
