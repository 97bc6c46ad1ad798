import { fallbackTo } from '@/utils/caughtErrors';
import { device } from './browser/device';
import { toPublicUrls } from './browser/externalPage';
import { showSheet, element } from './browser/sheet';

export type ShareRequest = {
  title?: string;
  subject?: string;
  message?: string;
  /** A link, or a picture as a data URL. */
  url?: string;
  type?: string;
};

declare module './browser/device' {
  interface DeviceControls {
    /** Everything that the app has passed to the share sheet. */
    shares: ShareRequest[];
  }
}
const shares: ShareRequest[] = [];
device.add('shares', shares);

/** Opens the phone's share sheet. Returns whether something was shared. Never rejects. */
export async function share(request: ShareRequest): Promise<boolean> {
  shares.push({ ...request });
  const { title, subject, message = '', url = '' } = request;
  const body = element('div');
  body.append(element('p', { textContent: toPublicUrls(message) }));
  body.style.whiteSpace = 'pre-line';
  if (url.startsWith('data:image/')) {
    const picture = element('img', { src: url, alt: '' });
    picture.style.cssText =
      'display: block; max-width: 100%; max-height: 160px; margin: 0 auto 8px; border-radius: 8px';
    body.prepend(picture);
  }
  const text = [message, url.startsWith('data:') ? '' : url].filter(Boolean).join('\n');
  const way = await showSheet({
    title: title || subject || 'Share',
    body,
    choices: [
      { text: 'Copy', answer: () => navigator.clipboard.writeText(text) },
      ...('share' in navigator
        ? [{ text: 'More ways to share', answer: () => navigator.share({ title, text }) }]
        : []),
      { text: 'Cancel', look: 'quiet', answer: null },
    ],
  });
  if (!way) return false;
  return way().then(() => true, fallbackTo(false));
}
