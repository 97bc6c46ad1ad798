import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { Html } from './Html';

function draw(html: string, onPressLink = vi.fn()) {
  const page = document.createElement('div');
  document.body.append(page);
  flushSync(() => createRoot(page).render(<Html html={html} onPressLink={onPressLink} />));
  return page;
}

test('numbers lists, and puts text between blocks in paragraphs', () => {
  const page = draw('Before<ol><li>One</li><li>Two <b>bold</b></li></ol>after &amp; last');
  expect(page.textContent).toBe('Before1.  One2.  Two boldafter & last');
});

test('removes scripts and event handlers', () => {
  const page = draw(
    '<p onclick="x()">Text<script>x()</script><style>a{}</style></p><img src="javascript:x()">',
  );
  expect(page.textContent).toBe('Text');
  expect(page.querySelector('script, img, [onclick]')).toBeNull();
});

test.each(['https://strimzo.example/a', ' //strimzo.example/a'])(
  'passes tapped links to the host: %s',
  (href) => {
    const onPressLink = vi.fn();
    const page = draw(`<p>See <a href="${href}">this</a></p>`, onPressLink);
    page.querySelector<HTMLElement>('[role="link"]')?.click();
    expect(onPressLink).toHaveBeenCalledExactlyOnceWith('https://strimzo.example/a');
  },
);
