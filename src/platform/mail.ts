import { deviceControls } from './browser/device';
import { showSheet, createHtmlElement } from './browser/sheet';

declare module './browser/device' {
  interface DeviceControls {
    /** The `mailto:` links opened by the app. */
    mails: string[];
  }
}
const mails: string[] = [];
deviceControls.add('mails', mails);

/** Opens a link such as "mailto:...?subject=...&body=..." in the user's mail app. Does nothing if there is none. */
export async function composeMail(link: string): Promise<void> {
  mails.push(link);
  // `URLSearchParams` would turn a "+" into a space, but in mail links, it's an ordinary plus sign.
  const { pathname, searchParams } = new URL(link.replaceAll('+', '%2B'));
  const body = createHtmlElement('pre', { textContent: searchParams.get('body') ?? '' });
  body.style.cssText =
    'max-height: 320px; overflow: auto; margin: 0 0 12px; font: inherit; white-space: pre-wrap';
  const shouldOpen = await showSheet({
    title: searchParams.get('subject') ?? 'New mail',
    message: `To ${decodeURIComponent(pathname)}`,
    body,
    choices: [
      { text: 'Open in my email app', variant: 'main', value: true },
      { text: 'Discard', variant: 'quiet', value: false },
    ],
  });
  if (shouldOpen) createHtmlElement('a', { href: link }).click();
}
