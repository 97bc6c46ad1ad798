import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { setTrackingAllowed } from '@/platform/analytics/whenTrackingAllowed';
import { AdBanner } from './AdBanner';

vi.mock('@/platform/platformName', () => ({ platformName: () => 'ios' }));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

test('shows no ad on iPhones until the user allows or refuses tracking', () => {
  const container = document.createElement('div');
  act(() => createRoot(container).render(<AdBanner adUnitID="/unit" />));
  expect(container.textContent).toBe('');
  act(() => setTrackingAllowed(false));
  expect(container.innerHTML).toContain('/unit');
});
