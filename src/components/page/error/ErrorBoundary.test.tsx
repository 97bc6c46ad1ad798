import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { ErrorBoundary } from './ErrorBoundary';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const Title = ({ name }: { name?: string }) => <b>{name!.toUpperCase()}</b>;

test('hides only the content that failed, and renders the next record in its place', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const onFail = vi.fn();
  const page = document.createElement('div');
  const root = createRoot(page);
  const draw = (first: object) =>
    act(async () =>
      root.render(
        <>
          <ErrorBoundary resetKey={first} onFail={onFail}>
            <Title {...first} />
          </ErrorBoundary>
          <Title name="Day Ferry" />
        </>,
      ),
    );
  const broken = {};
  await draw(broken);
  await draw(broken);
  expect(page.textContent).toBe('DAY FERRY');
  expect(onFail).toHaveBeenCalledOnce();
  await draw({ name: 'Night Ferry' });
  expect(page.textContent).toBe('NIGHT FERRYDAY FERRY');
});
