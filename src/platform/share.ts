import { fallbackTo } from '@/utils/caughtErrors';
import { deviceControls } from './browser/device';
import { replaceSampleUrls } from './browser/externalPage';
import { showSheet, createHtmlElement } from './browser/sheet';

export type ShareRequest = {
  title?: string;
  subject?: string;
  message?: string;
  /** A link, or an image as a data URL. */
  url?: string;
  /** The MIME type of the shared file. */
  type?: string;
};

declare module './browser/device' {
  interface DeviceControls {
    shares: ShareRequest[];
  }
}
const shares: ShareRequest[] = [];
deviceControls.add('shares', shares);

/** Opens the phone's share sheet. Returns whether something was shared. Never rejects. */
export async function share(request: ShareRequest): Promise<boolean> {
  shares.push({ ...request });
  const { title, subject, message = '', url = '' } = request;
  const body = createHtmlElement('div');
  body.append(createHtmlElement('p', { textContent: replaceSampleUrls(message) }));
  body.style.whiteSpace = 'pre-line';
  if (url.startsWith('data:image/')) {
    const image = createHtmlElement('img', { src: url, alt: '' });
    image.style.cssText =
      'display: block; max-width: 100%; max-height: 160px; margin: 0 auto 8px; border-radius: 8px';
    body.prepend(image);
  }
  const text = [message, url.startsWith('data:') ? '' : url].filter(Boolean).join('\n');
  const runChosenAction = await showSheet({
    title: title || subject || 'Share',
    body,
    choices: [
      { text: 'Copy', value: () => navigator.clipboard.writeText(text) },
      ...('share' in navigator
        ? [{ text: 'More ways to share', value: () => navigator.share({ title, text }) }]
        : []),
      { text: 'Cancel', variant: 'quiet', value: null },
    ],
  });
  if (!runChosenAction) return false;
  return runChosenAction().then(() => true, fallbackTo(false));
}
