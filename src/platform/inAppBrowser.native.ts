import * as WebBrowser from 'expo-web-browser';
import { color } from '@/theme/colors';
import type { inAppBrowser as browserVersion } from './inAppBrowser';
import { isWebPage } from './isWebPage';
import { platformName } from './platformName';
import { orElse } from './quietly';

const BAR_COLOR = color.background;

/** An iPhone cannot open a page while the one before it still slides away, and says nothing of it. */
let closing: Promise<unknown> = Promise.resolve();
const LONGEST_CLOSING = 1000;

export const inAppBrowser: typeof browserVersion = {
  async isAvailable() {
    if (platformName() === 'ios') return true;
    return orElse(async () => {
      const { browserPackages } = await WebBrowser.getCustomTabsSupportingBrowsersAsync();
      return browserPackages.length > 0;
    }, false);
  },
  async open(url) {
    if (!isWebPage(url)) throw new Error('Only web pages open in the in-app browser');
    await closing;
    const { type } = await WebBrowser.openBrowserAsync(url, {
      toolbarColor: BAR_COLOR,
      secondaryToolbarColor: BAR_COLOR,
      controlsColor: 'white',
      dismissButtonStyle: 'cancel',
      readerMode: false,
      presentationStyle: WebBrowser.WebBrowserPresentationStyle.FULL_SCREEN,
      enableBarCollapsing: platformName() === 'android',
      showTitle: true,
      enableDefaultShareMenuItem: true,
      showInRecents: true,
    });
    if (type === WebBrowser.WebBrowserResultType.LOCKED) throw new Error('Another page is still open');
  },
  // Android's tab closes itself when the next one opens, and has no call of its own for it.
  close() {
    if (platformName() !== 'ios') return;
    const closed = orElse(() => WebBrowser.dismissBrowser(), undefined);
    closing = Promise.race([closed, new Promise((resolve) => setTimeout(resolve, LONGEST_CLOSING))]);
  },
};
