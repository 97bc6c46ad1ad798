import { analyticsTracker } from '@/analytics/analyticsTracker';
import { config } from '@/platform/config';
import { downloadAsBase64 } from '@/platform/fileDownload';
import { platformName } from '@/platform/platformName';
import { share, type ShareRequest } from '@/platform/share';
import { trackLatestPress } from '@/utils/lastPress';

const getShareLink = (path: string) =>
  `${config.WEB_APP_BASE_URL}/${path}?utm_source=${platformName()}&utm_medium=share-cta&utm_campaign=share`;

/** In milliseconds. On a bad connection, users would rather share without the image than wait longer. */
const IMAGE_TIMEOUT = 4000;

/** Opens the share sheet unless the user has moved on, and adds the image if it loads in time. */
async function shareWithImage(request: ShareRequest, imageUrl?: string): Promise<void> {
  const isLatestPress = trackLatestPress();
  const waitForTimeout = () => new Promise<null>((resolve) => setTimeout(() => resolve(null), IMAGE_TIMEOUT));
  const imageData = imageUrl && (await Promise.race([downloadAsBase64(imageUrl), waitForTimeout()]));
  if (!isLatestPress()) return;
  const url = imageData ? `data:image/jpeg;base64,${imageData}` : '';
  await share({ subject: 'Share Link', ...request, url, type: 'image/jpeg' });
}

// These functions return no promise: no caller waits for a share, and closing the sheet isn't an error.

/** Shares the page of a title, match or tournament. `path` is the record's `permalink`, which some records lack. */
export function shareCatalogDetail(name: string, path = '', imageUrl?: string): void {
  const link = path && `${getShareLink(path)} `;
  const message = `Watch ${name} ${link}\nDownload Strimzo now ${config.APP_DOWNLOAD_URL}`;
  void shareWithImage({ title: ` Watch ${name}`, message }, imageUrl);
}

/** Shares an article. */
export function shareContentDetail(
  headline: string,
  path: string,
  imageUrl: string | undefined,
  contentType: string,
): void {
  analyticsTracker.track('news_share', { eventAction: headline.slice(0, 100) });
  analyticsTracker.track('share_content_detail', {
    eventAction: contentType,
  });
  const message = `${headline} \n ${getShareLink(path)} \n Download the Strimzo app now ${config.APP_DOWNLOAD_URL}`;
  void shareWithImage({ title: headline, message }, imageUrl);
}

/** Shares the app itself, with the store links that are available. */
export function shareApp(appStoreLink?: string, playStoreLink?: string): void {
  const links = [playStoreLink && `Android: ${playStoreLink}`, appStoreLink && `iOS: ${appStoreLink}`];
  void share({
    subject: 'App link',
    title: 'Strimzo',
    message: ['Download Strimzo app now on,', ...links.filter(Boolean)].join('\n      '),
  });
}
