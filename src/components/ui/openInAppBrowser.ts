import { inAppBrowser } from '@/platform/inAppBrowser';
import { openLink } from '@/platform/links';
import { logIfBug } from '@/utils/caughtErrors';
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

/**
 * Opens a web page in the in-app browser, or else in the phone's browser. Shows an error for anything that isn't a web
 * page.
 */
export async function openInAppBrowser(link?: string | null): Promise<void> {
  const address = link?.startsWith('www') ? `https://${link}` : link;
  if (!address || !WEB_PAGE.test(address)) {
    showErrorMessage('Failed to open content, please try again later.');
    return;
  }
  try {
    await open(address);
  } catch (error) {
    logIfBug(error);
    // The in-app browser sometimes refuses while an earlier page is still closing.
    inAppBrowser.close();
    await open(address).catch(logIfBug);
  }
}
