import * as WebBrowser from 'expo-web-browser';
import { color } from '@/theme/colors';
import { markAppCovered } from '@/utils/webPageOverApp';
import { onAppStateChange } from './appState';
import type { inAppBrowser as browserVersion } from './inAppBrowser';
import { isWebPage } from './isWebPage';
import { platformName } from './platformName';
import { withFallback } from './sdkErrors';

const BAR_COLOR = color.background;

/** iPhones can't open a page while the previous one is still closing, and report no error. */
let closing: Promise<unknown> = Promise.resolve();
const MAX_CLOSING_TIME = 1000;

/**
 * Returns the browser that opens pages on Android, preferably the user's default. Without its name, Android could pick
 * this app, which handles links to our website, and the two would pass the page back and forth.
 */
const findAndroidBrowser = () =>
  withFallback(async () => {
    const found = await WebBrowser.getCustomTabsSupportingBrowsersAsync();
    return found.defaultBrowserPackage ?? found.preferredBrowserPackage ?? found.browserPackages[0];
  }, undefined);

/** Android only reports that the page has opened. The app is in the background until the page closes. */
function onReturnToApp(step: () => void): void {
  const stop = onAppStateChange((state) => {
    if (state !== 'active') return;
    stop();
    step();
  });
}

const openBrowser = async (url: string) =>
  WebBrowser.openBrowserAsync(url, {
    browserPackage: platformName() === 'android' ? await findAndroidBrowser() : undefined,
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

export const inAppBrowser: typeof browserVersion = {
  isAvailable: async () => platformName() === 'ios' || Boolean(await findAndroidBrowser()),
  async open(url) {
    if (!isWebPage(url)) throw new Error('Only web pages open in the in-app browser');
    const uncoverApp = markAppCovered();
    try {
      await closing;
      const { type } = await openBrowser(url);
      if (type === WebBrowser.WebBrowserResultType.LOCKED) throw new Error('Another page is still open');
      if (type === WebBrowser.WebBrowserResultType.OPENED) onReturnToApp(uncoverApp);
      else uncoverApp();
    } catch (error) {
      uncoverApp();
      throw error;
    }
  },
  // On Android, the tab closes when the next one opens, and there is no method to close it.
  close() {
    if (platformName() !== 'ios') return;
    const closed = withFallback(() => WebBrowser.dismissBrowser(), undefined);
    closing = Promise.race([closed, new Promise((resolve) => setTimeout(resolve, MAX_CLOSING_TIME))]);
  },
};
