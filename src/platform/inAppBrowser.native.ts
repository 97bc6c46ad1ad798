import * as WebBrowser from 'expo-web-browser';
import type { inAppBrowser as browserVersion } from './inAppBrowser';
import { isWebPage } from './isWebPage';
import { platformName } from './platformName';

const BAR_COLOR = '#100721';

export const inAppBrowser: typeof browserVersion = {
  async isAvailable() {
    if (platformName() === 'ios') return true;
    const { browserPackages } = await WebBrowser.getCustomTabsSupportingBrowsersAsync();
    return browserPackages.length > 0;
  },
  async open(url) {
    if (!isWebPage(url)) throw new Error('Only web pages open in the in-app browser');
    await WebBrowser.openBrowserAsync(url, {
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
  },
  // Android's tab closes itself when the next one opens, and has no call of its own for it.
  close() {
    if (platformName() === 'ios') WebBrowser.dismissBrowser().catch(() => undefined);
  },
};
