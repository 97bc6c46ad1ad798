import * as WebBrowser from 'expo-web-browser';
import { color } from '@/theme/colors';
import { markAppCovered } from '@/utils/webPageOverApp';
import { onAppStateChange } from './appState';
import type { inAppBrowser as browserVersion } from './inAppBrowser';
import { isWebUrl } from './isWebUrl';
import { platformName } from './platformName';
import { withFallback } from './sdkErrors';

const TOOLBAR_COLOR = color.background;

/** iPhones can't open a page while the previous one is still closing, and don't report an error if the app tries. */
let closingPromise: Promise<unknown> = Promise.resolve();
/** In milliseconds. The next page doesn't wait longer than this for the previous one to close. */
const MAX_CLOSING_TIME = 1000;

/**
 * Returns the browser that opens pages on Android, preferably the user's default. Without a specific browser, Android
 * could pass links to our website back to this app, in an endless loop.
 */
const findAndroidBrowser = () =>
  withFallback(async () => {
    const browsers = await WebBrowser.getCustomTabsSupportingBrowsersAsync();
    return browsers.defaultBrowserPackage ?? browsers.preferredBrowserPackage ?? browsers.browserPackages[0];
  }, undefined);

/** Android doesn't report when the page closes, but the app is in the background until then. */
function whenUserReturns(callback: () => void): void {
  const stopListening = onAppStateChange((state) => {
    if (state !== 'active') return;
    stopListening();
    callback();
  });
}

const openBrowser = async (url: string) =>
  WebBrowser.openBrowserAsync(url, {
    browserPackage: platformName() === 'android' ? await findAndroidBrowser() : undefined,
    toolbarColor: TOOLBAR_COLOR,
    secondaryToolbarColor: TOOLBAR_COLOR,
    controlsColor: 'white',
    dismissButtonStyle: 'cancel',
    readerMode: false,
    presentationStyle: WebBrowser.WebBrowserPresentationStyle.FULL_SCREEN,
    enableBarCollapsing: platformName() === 'android',
    showTitle: true,
    enableDefaultShareMenuItem: true,
    showInRecents: true,
  });

export const inAppBrowser: typeof browserVersion = {
  isAvailable: async () => platformName() === 'ios' || Boolean(await findAndroidBrowser()),
  async open(url) {
    if (!isWebUrl(url)) throw new Error('Only web pages open in the in-app browser');
    const uncoverApp = markAppCovered();
    try {
      await closingPromise;
      const { type } = await openBrowser(url);
      if (type === WebBrowser.WebBrowserResultType.LOCKED) throw new Error('Another page is still open');
      if (type === WebBrowser.WebBrowserResultType.OPENED) whenUserReturns(uncoverApp);
      else uncoverApp();
    } catch (error) {
      uncoverApp();
      throw error;
    }
  },
  // Android has no method for this. The page closes when the next one opens.
  close() {
    if (platformName() !== 'ios') return;
    const closed = withFallback(() => WebBrowser.dismissBrowser(), undefined);
    closingPromise = Promise.race([closed, new Promise((resolve) => setTimeout(resolve, MAX_CLOSING_TIME))]);
  },
};
