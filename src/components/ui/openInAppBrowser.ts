import { inAppBrowser } from '@/platform/inAppBrowser';
import { openLink } from '@/platform/links';
import { noteCaught } from '@/utils/caught';
import { showErrorMessage } from '@/utils/flashMessages';

const WEB_PAGE = /^https?:\/\//;

async function open(address: string): Promise<void> {
  if (await inAppBrowser.isAvailable()) {
    inAppBrowser.close();
    await inAppBrowser.open(address);
  } else {
    await openLink(address);
  }
}

/** Opens a web page over the app, or in the phone's browser. Anything else ends in an error banner. */
export async function openInAppBrowser(link?: string | null): Promise<void> {
  const address = link?.startsWith('www') ? `https://${link}` : link;
  if (!address || !WEB_PAGE.test(address)) {
    showErrorMessage('Failed to open content, please try again later.');
    return;
  }
  try {
    await open(address);
  } catch (error) {
    noteCaught(error);
    // The in-app browser refuses now and then while an earlier page still closes.
    inAppBrowser.close();
    await open(address).catch(noteCaught);
  }
}
