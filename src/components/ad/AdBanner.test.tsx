import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { setTrackingAllowed } from '@/platform/measuring/whenTrackingAllowed';
import { AdBanner } from './AdBanner';

vi.mock('@/platform/platformName', () => ({ platformName: () => 'ios' }));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

test('on iPhones, waits for the tracking prompt, and shows the ad even if the user declines', () => {
  const page = document.createElement('div');
  act(() => createRoot(page).render(<AdBanner adUnitID="/unit" />));
  expect(page.textContent).toBe('');
  act(() => setTrackingAllowed(false));
  expect(page.innerHTML).toContain('/unit');
});
