import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { Image } from './Image';

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

test('a recycled row never shows its previous picture', async () => {
  vi.spyOn(HTMLImageElement.prototype, 'complete', 'get').mockReturnValue(false);
  const place = document.createElement('div');
  const root = createRoot(place);
  const show = (source: string) => act(async () => root.render(<Image source={source} />));
  await show('http://a/1.webp');
  const picture = place.querySelector('img')!;
  const looks = () => [picture.getAttribute('src'), picture.style.visibility];
  expect(looks()).toEqual(['http://a/1.webp', 'hidden']);
  picture.dispatchEvent(new Event('load'));
  expect(looks()).toEqual(['http://a/1.webp', '']);

  await show('http://a/2.webp');
  expect(place.querySelector('img')).toBe(picture);
  expect(looks()).toEqual(['http://a/2.webp', 'hidden']);
  picture.dispatchEvent(new Event('load'));
  expect(looks()).toEqual(['http://a/2.webp', '']);
});

test('retries a failed picture when the connection or the user returns', async () => {
  const asked = vi.spyOn(HTMLImageElement.prototype, 'setAttribute');
  const place = document.body.appendChild(document.createElement('div'));
  await act(async () => createRoot(place).render(<Image source="http://a/lost.webp" />));
  const picture = place.querySelector('img')!;
  vi.useFakeTimers();
  const timesAsked = () => {
    vi.advanceTimersByTime(1000);
    return asked.mock.calls.filter(([name]) => name === 'src').length;
  };
  const begun = timesAsked();

  picture.dispatchEvent(new Event('error'));
  expect(picture.style.visibility).toBe('hidden');
  window.device.network.set('none');
  expect(timesAsked()).toBe(begun);
  window.device.network.set('wifi');
  expect(timesAsked()).toBe(begun + 1);

  picture.dispatchEvent(new Event('error'));
  window.device.app.toBackground();
  window.device.app.toForeground();
  expect(timesAsked()).toBe(begun + 2);
  picture.dispatchEvent(new Event('load'));
  expect(picture.style.visibility).toBe('');
  window.device.network.set('cellular');
  expect(timesAsked()).toBe(begun + 2);
  vi.useRealTimers();
});
