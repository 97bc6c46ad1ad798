import { coverApp } from '@/utils/webPageOverApp';
import { device } from './browser/device';
import { showOutsidePage } from './browser/outsidePage';
import { isWebPage } from './isWebPage';

declare module './browser/device' {
  interface DeviceControls {
    /** Every page so far. */
    inAppBrowser: { readonly opened: string[] };
  }
}

const opened: string[] = [];
let close = () => {};
device.add('inAppBrowser', { opened });

/** A browser page over the app, in the app's colours. It holds one page at a time. */
export const inAppBrowser = {
  isAvailable: async (): Promise<boolean> => true,
  /**
   * Waits until the page is closed again; Android cannot tell, and only waits until it is open. Rejects when it does not
   * open, and for anything but a web page.
   */
  async open(url: string): Promise<void> {
    if (!isWebPage(url)) throw new Error('Only web pages open in the in-app browser');
    const uncoverApp = coverApp();
    close();
    opened.push(url);
    await new Promise<void>((resolve) => {
      const hide = showOutsidePage(url, () => close());
      close = () => {
        close = () => {};
        hide();
        uncoverApp();
        resolve();
      };
    });
  },
  close: (): void => close(),
};
