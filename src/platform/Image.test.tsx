import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { Image } from './Image';

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

test("doesn't show the previous image in a recycled row", async () => {
  vi.spyOn(HTMLImageElement.prototype, 'complete', 'get').mockReturnValue(false);
  const container = document.createElement('div');
  const root = createRoot(container);
  const render = (source: string) => act(async () => root.render(<Image source={source} />));
  await render('http://a/1.webp');
  const image = container.querySelector('img')!;
  const getState = () => [image.getAttribute('src'), image.style.visibility];
  expect(getState()).toEqual(['http://a/1.webp', 'hidden']);
  image.dispatchEvent(new Event('load'));
  expect(getState()).toEqual(['http://a/1.webp', '']);

  await render('http://a/2.webp');
  expect(container.querySelector('img')).toBe(image);
  expect(getState()).toEqual(['http://a/2.webp', 'hidden']);
  image.dispatchEvent(new Event('load'));
  expect(getState()).toEqual(['http://a/2.webp', '']);
});

test('retries a failed image when the connection returns, and when the user returns to the app', async () => {
  const setAttribute = vi.spyOn(HTMLImageElement.prototype, 'setAttribute');
  const container = document.body.appendChild(document.createElement('div'));
  await act(async () => createRoot(container).render(<Image source="http://a/lost.webp" />));
  const image = container.querySelector('img')!;
  vi.useFakeTimers();
  const waitAndCountRequests = () => {
    vi.advanceTimersByTime(1000);
    return setAttribute.mock.calls.filter(([name]) => name === 'src').length;
  };
  const initialRequestCount = waitAndCountRequests();

  image.dispatchEvent(new Event('error'));
  expect(image.style.visibility).toBe('hidden');
  window.device.network.set('none');
  expect(waitAndCountRequests()).toBe(initialRequestCount);
  window.device.network.set('wifi');
  expect(waitAndCountRequests()).toBe(initialRequestCount + 1);

  image.dispatchEvent(new Event('error'));
  window.device.app.toBackground();
  window.device.app.toForeground();
  expect(waitAndCountRequests()).toBe(initialRequestCount + 2);
  image.dispatchEvent(new Event('load'));
  expect(image.style.visibility).toBe('');
  window.device.network.set('cellular');
  expect(waitAndCountRequests()).toBe(initialRequestCount + 2);
  vi.useRealTimers();
});
