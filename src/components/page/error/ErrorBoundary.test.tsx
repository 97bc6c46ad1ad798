import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { ErrorBoundary } from './ErrorBoundary';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const Title = ({ name }: { name?: string }) => <b>{name!.toUpperCase()}</b>;

test('hides only the component that fails to render, until it gets another record', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const onFail = vi.fn();
  const container = document.createElement('div');
  const root = createRoot(container);
  const renderTitles = (record: object) =>
    act(async () =>
      root.render(
        <>
          <ErrorBoundary resetKey={record} onFail={onFail}>
            <Title {...record} />
          </ErrorBoundary>
          <Title name="Day Ferry" />
        </>,
      ),
    );
  const broken = {};
  await renderTitles(broken);
  await renderTitles(broken);
  expect(container.textContent).toBe('DAY FERRY');
  expect(onFail).toHaveBeenCalledOnce();
  await renderTitles({ name: 'Night Ferry' });
  expect(container.textContent).toBe('NIGHT FERRYDAY FERRY');
});
