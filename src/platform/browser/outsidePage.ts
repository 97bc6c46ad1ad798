import { element, layOverApp } from './sheet';

const STYLES = `
.phone-page { display: flex; flex-direction: column; width: 100%; height: 100%; background: #fff; color: #1b1330;
  font: 400 14px/20px Roboto, system-ui, sans-serif; animation: phone-page-in .18s ease-out; }
.phone-page header { display: flex; align-items: center; gap: 12px; padding: 10px 12px; background: #100721; color: #fff; }
.phone-page header span { flex: 1; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
.phone-page button { border: 0; background: none; color: inherit; font-size: 20px; cursor: pointer; }
.phone-page iframe { flex: 1; border: 0; }
.phone-page p { margin: auto; padding: 0 40px; text-align: center; overflow-wrap: anywhere; }
.phone-page a { display: block; margin-top: 16px; color: #5b2bb5; font-weight: 500; }
@keyframes phone-page-in { from { transform: translateY(32px); opacity: 0; } }`;

/** Shows a page or an app outside this one. Returns the function that takes it away. */
export function showOutsidePage(url: string, comeBack: () => void): () => void {
  const bar = element('header');
  bar.append(
    element('button', { type: 'button', ariaLabel: 'Back to Strimzo', textContent: '←', onclick: comeBack }),
    element('span', { textContent: url }),
  );
  const page = element('section', { className: 'phone-page', role: 'dialog', ariaLabel: url });
  page.append(element('style', { textContent: STYLES }), bar, content(url));
  const veil = layOverApp(page, comeBack);
  return () => veil.remove();
}

// Pages of the sample back end can be shown in place. Most others refuse to be framed.
function content(url: string): HTMLElement {
  const isWeb = /^https?:/i.test(url);
  if (isWeb && new URL(url).origin === window.location.origin) {
    const frame = element('iframe', { src: url, title: url });
    frame.sandbox.add('allow-scripts', 'allow-forms', 'allow-popups');
    return frame;
  }
  const note = element('p', {
    textContent: isWeb ? 'This page lies outside the app.' : 'Another app opens here.',
  });
  if (isWeb)
    note.append(
      element('a', { href: url, target: '_blank', rel: 'noopener', textContent: 'Open it in a new tab' }),
    );
  return note;
}
