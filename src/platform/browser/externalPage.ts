import { config } from '../config';
import { createHtmlElement, showOverlay } from './sheet';

const STYLES = `
.phone-page { display: flex; flex-direction: column; width: 100%; height: 100%; background: #f7f5fb; color: #1b1330;
  font: 400 14px/20px Roboto, 'IBMPlexSans-Regular', system-ui, sans-serif; animation: phone-page-in .18s ease-out; }
.phone-page header { display: flex; align-items: center; gap: 8px; padding: calc(var(--phone-status, 0px) + 8px) 12px 8px 4px;
  background: #100721; color: #fff; }
.phone-page header span { flex: 1; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
.phone-page button { width: 40px; height: 40px; border: 0; background: none; color: inherit; font-size: 20px; cursor: pointer; }
.phone-page iframe { flex: 1; border: 0; }
.phone-page:has(iframe) { background: #100721; }
.phone-page p { margin: auto; padding: 0 40px 80px; text-align: center; color: #5d5570; }
.phone-page strong { display: block; margin-bottom: 4px; color: #1b1330; font-size: 20px; line-height: 28px; overflow-wrap: anywhere; }
.phone-page a { display: inline-block; margin-top: 20px; padding: 10px 18px; border-radius: 20px; background: #2b1259; color: #fff;
  text-decoration: none; }
@keyframes phone-page-in { from { transform: translateY(32px); opacity: 0; } }`;

/** Covers the app with a web page or another app. Returns the function that removes it. */
export function showExternalPage(url: string, returnToApp: () => void): () => void {
  const bar = createHtmlElement('header');
  bar.append(
    createHtmlElement('button', {
      type: 'button',
      ariaLabel: 'Back to Strimzo',
      textContent: '←',
      onclick: returnToApp,
    }),
    createHtmlElement('span', { textContent: replaceSampleUrls(url) }),
  );
  const page = createHtmlElement('section', { className: 'phone-page', role: 'dialog', ariaLabel: url });
  page.append(createHtmlElement('style', { textContent: STYLES }), bar, createContent(url));
  return showOverlay(page, { onBack: returnToApp });
}

/** Replaces the URLs of the sample server with those that a phone would show. */
export const replaceSampleUrls = (text: string) =>
  text.replace(new RegExp(`${window.location.origin}/(site/)?`, 'g'), config.WEB_SITE_ROOT);

/** Points URLs of our website to the sample server, because its pages only exist there. */
const toSampleUrl = (url: string) =>
  url.startsWith(config.WEB_SITE_ROOT)
    ? `${config.WEB_APP_BASE_URL}/${url.slice(config.WEB_SITE_ROOT.length)}`
    : url;

// Only pages of the sample server are shown in an iframe, because most other sites forbid it.
function createContent(publicUrl: string): HTMLElement {
  const url = toSampleUrl(publicUrl);
  const isHttp = /^https?:/i.test(url);
  if (isHttp && new URL(url).origin === window.location.origin) {
    const frame = createHtmlElement('iframe', { src: url, title: url });
    frame.sandbox.add('allow-scripts', 'allow-forms', 'allow-popups', 'allow-popups-to-escape-sandbox');
    return frame;
  }
  const notice = createHtmlElement('p');
  if (isHttp) {
    notice.append(
      createHtmlElement('strong', { textContent: new URL(url).host }),
      'This page is outside the app.',
      createHtmlElement('br'),
      createHtmlElement('a', {
        href: url,
        target: '_blank',
        rel: 'noopener',
        textContent: 'Open in a new tab',
      }),
    );
  } else notice.append('On a phone, another app would open here.');
  return notice;
}
