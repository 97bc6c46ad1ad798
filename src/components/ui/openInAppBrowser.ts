import { inAppBrowser } from '@/platform/inAppBrowser';
import { openLink } from '@/platform/links';
import { logIfBug } from '@/utils/caughtErrors';
import { showErrorMessage } from '@/utils/flashMessages';

const WEB_URL = /^https?:\/\//;

async function openInAvailableBrowser(url: string): Promise<void> {
  if (await inAppBrowser.isAvailable()) {
    inAppBrowser.close();
    await inAppBrowser.open(url);
  } else {
    await openLink(url);
  }
}

/**
 * Opens a web page in the in-app browser, or in the phone's browser if there is none. Shows an error if the link isn't
 * the address of a web page.
 */
export async function openInAppBrowser(link?: string | null): Promise<void> {
  const url = link?.startsWith('www') ? `https://${link}` : link;
  if (!url || !WEB_URL.test(url)) {
    showErrorMessage('Failed to open content, please try again later.');
    return;
  }
  try {
    await openInAvailableBrowser(url);
  } catch (error) {
    logIfBug(error);
    // The in-app browser sometimes refuses while an earlier page is still closing.
    inAppBrowser.close();
    await openInAvailableBrowser(url).catch(logIfBug);
  }
}
