import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { Html } from './Html';

function renderHtml(html: string, onPressLink = vi.fn()) {
  const container = document.createElement('div');
  document.body.append(container);
  flushSync(() => createRoot(container).render(<Html html={html} onPressLink={onPressLink} />));
  return container;
}

test('numbers the items of an ordered list', () => {
  const container = renderHtml('Before<ol><li>One</li><li>Two <b>bold</b></li></ol>after &amp; last');
  expect(container.textContent).toBe('Before1.  One2.  Two boldafter & last');
});

test('removes scripts, event handlers and images with unsafe URLs', () => {
  const container = renderHtml(
    '<p onclick="x()">Text<script>x()</script><style>a{}</style></p><img src="javascript:x()">',
  );
  expect(container.textContent).toBe('Text');
  expect(container.querySelector('script, img, [onclick]')).toBeNull();
});

test.each([
  ['with "https:"', 'https://strimzo.example/a'],
  ['without "https:"', ' //strimzo.example/a'],
])('reports the full URL of a tapped link %s', (_case, href) => {
  const onPressLink = vi.fn();
  const container = renderHtml(`<p>See <a href="${href}">this</a></p>`, onPressLink);
  container.querySelector<HTMLElement>('[role="link"]')?.click();
  expect(onPressLink).toHaveBeenCalledExactlyOnceWith('https://strimzo.example/a');
});
