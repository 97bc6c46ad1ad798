import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { httpRequest } from '@/api/httpRequest';
import { store } from '@/store/store';
import { useCalendar } from './useCalendar';

vi.mock('@react-navigation/native', async () => ({
  NavigationContext: (await import('react')).createContext(undefined),
  useIsFocused: () => true,
  useNavigation: () => ({ isFocused: () => true }),
}));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

let status: string;
function Calendar() {
  status = useCalendar().status;
  return null;
}

async function renderCalendar() {
  const root = createRoot(document.createElement('div'));
  await act(async () =>
    root.render(
      <Provider store={store}>
        <Calendar />
      </Provider>,
    ),
  );
  return root;
}

test('reloads the calendar when the user opens its page again', async () => {
  const get = vi
    .spyOn(httpRequest, 'get')
    .mockResolvedValue({ status: 200, headers: {}, data: { result: [] } });
  const firstRoot = await renderCalendar();
  expect(status).toBe('loaded');
  expect(get).toHaveBeenCalledTimes(1);
  act(() => firstRoot.unmount());

  await renderCalendar();
  expect(status).toBe('loaded');
  expect(get).toHaveBeenCalledTimes(2);
});
