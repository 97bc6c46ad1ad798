import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { onBackKey } from './backKey';
import { Modal } from './Modal';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test.each(['none', 'fade', 'slide'] as const)(
  'sends the back key to an open modal, and to the page as soon as the modal closes (%s)',
  async (animationType) => {
    const onPage = vi.fn(() => true);
    const onLayer = vi.fn();
    const stop = onBackKey(onPage);
    const root = createRoot(document.createElement('div'));
    const show = (visible: boolean) =>
      act(async () =>
        root.render(<Modal visible={visible} animationType={animationType} onRequestClose={onLayer} />),
      );
    await show(true);
    // The modal is in place when its animation ends.
    const layer = document.querySelector('[aria-modal]')!.closest('body > div > div')!;
    await act(async () => layer.dispatchEvent(new Event('animationend', { bubbles: true })));
    window.device.backKey.press();
    expect([onLayer.mock.calls, onPage.mock.calls]).toEqual([[[]], []]);

    await show(false);
    window.device.backKey.press();
    expect([onLayer.mock.calls, onPage.mock.calls]).toEqual([[[]], [[]]]);
    act(() => root.unmount());
    stop();
  },
);
