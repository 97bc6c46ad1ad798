import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { setPremiumUser } from '@/store/actions/user';
import { store } from '@/store/store';
import { AccountMenu } from './AccountMenu';

vi.mock('@/utils/appNavigation', () => ({ useAppNavigation: () => ({ navigate() {}, push() {} }) }));
vi.mock('@react-navigation/native', () => ({}));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('reports a tap on "My Subscription" while the plan is still loading', async () => {
  const track = vi.spyOn(analyticsTracker, 'track').mockReturnValue();
  store.dispatch(setPremiumUser({ isPremiumUser: true }));
  const container = document.createElement('div');
  const root = createRoot(container);
  await act(async () =>
    root.render(
      <Provider store={store}>
        <AccountMenu hasAccount />
      </Provider>,
    ),
  );
  const [row] = container.querySelectorAll('button');
  expect(row.textContent).toBe('My Subscription');
  act(() => row.click());
  expect(track).toHaveBeenCalledWith('my_subscription_page_visited', {
    eventAction: '/my_profile',
    eventLabel: '',
    eventValue: '',
  });
  act(() => root.unmount());
});
