import { markAppCovered } from '@/utils/webPageOverApp';
import { deviceControls } from './browser/device';
import { showExternalPage } from './browser/externalPage';
import { isWebUrl } from './isWebUrl';

declare module './browser/device' {
  interface DeviceControls {
    inAppBrowser: { readonly opened: string[] };
  }
}

const openedUrls: string[] = [];
let closeCurrentPage = () => {};
deviceControls.add('inAppBrowser', { opened: openedUrls });

/** A browser on top of the app, in the app's colours. Shows one page at a time. */
export const inAppBrowser = {
  isAvailable: async (): Promise<boolean> => true,
  /**
   * Resolves when the page has closed or, on Android, when it has opened. Rejects if it doesn't open, or if `url`
   * isn't for a web page.
   */
  async open(url: string): Promise<void> {
    if (!isWebUrl(url)) throw new Error('Only web pages open in the in-app browser');
    const uncoverApp = markAppCovered();
    closeCurrentPage();
    openedUrls.push(url);
    await new Promise<void>((resolve) => {
      const hidePage = showExternalPage(url, () => closeCurrentPage());
      closeCurrentPage = () => {
        closeCurrentPage = () => {};
        hidePage();
        uncoverApp();
        resolve();
      };
    });
  },
  close: (): void => closeCurrentPage(),
};
