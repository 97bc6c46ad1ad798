import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { onBackKey } from './backKey';
import { Modal } from './Modal';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test.each(['none', 'fade', 'slide'] as const)(
  'sends the back key to a modal only while it is open (animation: %s)',
  async (animationType) => {
    const onPageBackKey = vi.fn(() => true);
    const onRequestClose = vi.fn();
    const removeHandler = onBackKey(onPageBackKey);
    const root = createRoot(document.createElement('div'));
    const setVisible = (visible: boolean) =>
      act(async () =>
        root.render(
          <Modal visible={visible} animationType={animationType} onRequestClose={onRequestClose} />,
        ),
      );
    await setVisible(true);
    // The modal only handles the back key once its opening animation has ended.
    const modal = document.querySelector('[aria-modal]')!.closest('body > div > div')!;
    await act(async () => modal.dispatchEvent(new Event('animationend', { bubbles: true })));
    window.device.backKey.press();
    expect(onRequestClose).toHaveBeenCalledExactlyOnceWith();
    expect(onPageBackKey).not.toHaveBeenCalled();

    await setVisible(false);
    window.device.backKey.press();
    expect(onRequestClose).toHaveBeenCalledOnce();
    expect(onPageBackKey).toHaveBeenCalledExactlyOnceWith();
    act(() => root.unmount());
    removeHandler();
  },
);
