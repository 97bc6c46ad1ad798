import { readFileSync } from 'node:fs';
import vm from 'node:vm';
import { expect, vi } from 'vitest';
import { getBundlePath } from './buildApp';
import type { Device, PlatformName } from './native/device';
import { createExpoGlobal } from './native/expo';
import { createNativeModules, createPushNotificationEvent } from './native/modules';
import { createViewSystem, WINDOW, withDescendants, type Fiber, type View } from './native/views';
import { isTextField, getScreenReaderStops } from './screenReaderStops';

type AppModule = Record<string, (...args: unknown[]) => unknown>;
type Navigation = {
  isReady(): boolean;
  canGoBack(): boolean;
  dispatch(action: object): void;
  getRootState(): { routes: { name: string }[] };
};

/** The timeout is long enough for a busy machine. */
export const waitFor = <Result>(check: () => Result | Promise<Result>) => vi.waitFor(check, 60_000);

const getText = ({ props }: View) => String(props.text);

const scripts = new Map<PlatformName, vm.Script>();
function getScript(platform: PlatformName) {
  const cachedScript = scripts.get(platform);
  if (cachedScript) return cachedScript;
  const script = new vm.Script(readFileSync(getBundlePath(platform), 'utf8'), { filename: `${platform}.js` });
  scripts.set(platform, script);
  return script;
}

export type App = ReturnType<typeof startApp>;

/**
 * Starts the app as a phone would: its real bundle, including React Native and the SDKs, runs in a JavaScript context
 * of its own. Only the native modules and views in `native/` are fake.
 */
export function startApp(device: Device) {
  /** Uncaught errors, logged errors and warnings, and missing native modules. */
  const problems: string[] = [];
  let isRunning = true;
  let lastChangeTime = 0;
  const pendingRequests = new Set<{ url: string }>();

  /** Wraps a call into the app: records its errors, and skips it once the app has ended. */
  const guard =
    <Args extends unknown[]>(call: (...args: Args) => unknown) =>
    (...args: Args): void => {
      try {
        if (isRunning) call(...args);
      } catch (error) {
        problems.push((error as Error).stack ?? String(error));
      }
    };

  const appModules = new Map<string, () => AppModule>();
  const callAppModule = guard((module: string, method: string, ...args: unknown[]) =>
    appModules.get(module)!()[method](...args),
  );
  const emit = (event: string, data?: object) => callAppModule('RCTDeviceEventEmitter', 'emit', event, data);
  const views = createViewSystem(() => (lastChangeTime = Date.now()));

  const appContext = vm.createContext({
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, getModule: () => AppModule) => appModules.set(name, getModule),
    RN$LegacyInterop_UIManager_getConstants: () => ({
      RCTVideo: {
        NativeProps: { src: 'Map' },
        directEventTypes: { topVideoLoad: { registrationName: 'onVideoLoad' } },
      },
    }),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => ({}),
    __nativeComponentRegistry__hasComponent: (view: string) => view !== 'DebuggingOverlay',
    HermesInternal: { hasPromise: () => true, enablePromiseRejectionTracker: () => {} },
    nativeFabricUIManager: views.uiManager,
    nativeModuleProxy: createNativeModules(device, views, emit, () => advanceClock()),
    expo: createExpoGlobal(device, pendingRequests, (text) => problems.push(text)),

    nativeLoggingHook: (text: string, level: number) => void (level > 1 && problems.push(text)),
    nativePerformanceNow: () => performance.now(),
    // React Native's timers are numbers, but those of Node.js are objects.
    setTimeout: (run: () => void, ...args: [number]) => +setTimeout(guard(run), ...args),
    setInterval: (run: () => void, ...args: [number]) => +setInterval(guard(run), ...args),
    requestAnimationFrame: (run: (time: number) => void) =>
      +setTimeout(
        guard(() => run(performance.now())),
        1000 / 60,
      ),
    clearTimeout,
    clearInterval,
    cancelAnimationFrame: clearTimeout,
    TextEncoder,
  });
  /** Moves the app's clock forward by a minute, as if the user had taken that long to pay or to cancel. */
  const advanceClock = () =>
    vm.runInContext('{ const now = Date.now; Date.now = () => now() + 60000; }', appContext) as void;
  getScript(device.platform).runInContext(appContext);
  let newestWindowId = 0;
  const openWindow = () =>
    callAppModule('AppRegistry', 'runApplication', 'main', { rootTag: ++newestWindowId, initialProps: {} });
  openWindow();

  /** The last page is in front. */
  const getOpenPages = (): View[] =>
    views.getViewsIn(newestWindowId).find(({ kind }) => kind === 'RNSScreenContainer')?.children ?? [];

  /** Finds React Navigation's container, which controls the pages. */
  function getNavigation(): Navigation {
    for (let fiber: Fiber | null | undefined = getOpenPages().at(-1)?.fiber; fiber; fiber = fiber.return) {
      const ref = fiber.ref?.current as Partial<Navigation> | undefined;
      if (ref?.isReady && ref.dispatch) return ref as Navigation;
    }
    throw new Error('The app has no pages yet');
  }

  const getCurrentPageViews = () => getOpenPages().slice(-1).flatMap(withDescendants);
  const findPageViewsByKind = (kind: string) => getCurrentPageViews().filter((view) => view.kind === kind);

  const getTexts = () => findPageViewsByKind('RCTRawText').map(getText);

  return {
    problems,
    getTexts,
    /** Waits until a text element on the current page has exactly this text. */
    waitForText: (text: string) => waitFor(() => expect(getTexts()).toContain(text)),
    /** Returns all text in the window, including messages that cover the current page. */
    getWindowTexts: () =>
      views
        .getViewsIn(newestWindowId)
        .filter(({ kind }) => kind === 'RCTRawText')
        .map(getText),
    /** Returns the elements at which a screen reader stops on the current page, such as "button See All". */
    getFocusStops: () => getScreenReaderStops(getOpenPages().at(-1)!, device.platform),
    getTextFields: () => getCurrentPageViews().filter(isTextField),
    getWebPageSources: () => findPageViewsByKind('RNCWebView').map(({ props }) => props.newSource),
    getVideoSources: () => findPageViewsByKind('RCTVideo').map(({ props }) => props.src),
    /** `duration` is in seconds. */
    simulateVideoLoad: (duration: number) =>
      guard(views.send)(findPageViewsByKind('RCTVideo').at(-1)!, 'topVideoLoad', {
        duration,
        currentTime: 0,
        audioTracks: [],
        textTracks: [],
        naturalSize: { width: 16, height: 9, orientation: 'landscape' },
      }),
    /** Returns a function that lists the app's commands to the player. */
    simulateYouTubeReady: () => {
      views.commands.length = 0;
      const player = views.getAllViews().findLast(({ kind }) => kind === 'RNCWebView')!;
      const data = JSON.stringify({ eventType: 'playerReady' });
      views.send(player, 'topMessage', { data, url: 'about:blank' });
      return () => views.commands.filter((command) => /playVideo|pauseVideo/.test(command));
    },
    /** Moves a slider as a screen reader would. Returns a function that reads its value. */
    adjustSlider: (name: string, actionName: 'increment' | 'decrement') => {
      const findSlider = () => getCurrentPageViews().find(({ props }) => props.accessibilityLabel === name)!;
      guard(views.send)(findSlider(), 'topAccessibilityAction', { actionName });
      return () => findSlider().props.accessibilityValue;
    },

    /** The last page is in front. */
    getOpenPageNames: () =>
      getNavigation()
        .getRootState()
        .routes.map(({ name }) => name),
    openPage: (name: string, params?: object) => {
      getNavigation().dispatch({ type: 'PUSH', payload: { name, params } });
      lastChangeTime = Date.now();
    },
    returnToFirstPage: async () => {
      if (getNavigation().canGoBack()) getNavigation().dispatch({ type: 'POP_TO_TOP' });
      await waitFor(() => expect(getOpenPages()).toHaveLength(1));
    },
    /**
     * Taps the view with this text or label. The app treats a tap with `pageX` 0 as a key press, which it never
     * ignores, so tests of accidental taps must pass another `pageX`.
     */
    tap: (text: string, { pageX = 0, timestamp = Date.now() } = {}) => {
      const view = getCurrentPageViews().findLast(
        ({ props, children }) =>
          props.accessibilityLabel === text || children.some((child) => child.props.text === text),
      )!;
      const touch = { identifier: 0, target: view.tag, pageX, pageY: 0, timestamp };
      const send = guard(views.send);
      send(view, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
      send(view, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
    },
    /** Fills in the text field with this label or placeholder. */
    type: async (name: string, text: string) => {
      const matchesName = ({ props }: View) => [props.accessibilityLabel, props.placeholder].includes(name);
      const { tag } = getCurrentPageViews().findLast((view) => isTextField(view) && matchesName(view))!;
      const findField = () => getCurrentPageViews().find((view) => view.tag === tag)!;
      guard(views.send)(findField(), 'topFocus', {});
      guard(views.send)(findField(), 'topChange', { text, eventCount: 1 });
      await waitFor(() => expect(findField().props.text).toBe(text));
    },
    /** Changes the size of the window or screen, as when the phone is rotated, folded or split between two apps. */
    resize: (sizes: { window?: object; screen?: object }) =>
      emit('didUpdateDimensions', {
        window: { ...WINDOW, ...sizes.window },
        screen: { ...WINDOW, ...sizes.screen },
      }),
    pressBackKey: () => emit('hardwareBackPress'),
    /** Android may close the window while the app keeps running, and later open a new one. */
    closeWindow: async (windowId = newestWindowId) => {
      guard(appContext.RN$stopSurface)(windowId);
      await waitFor(() => expect(views.getViewsIn(windowId)).toHaveLength(0));
    },
    openWindow,
    openLink: (url: string) => emit('url', { url }),
    tapPushNotification: (link: string) => emit('MoEPushClicked', createPushNotificationEvent(link)),

    /** Waits until all requests have ended and the app has stopped rendering. */
    settle: () =>
      waitFor(() => {
        if (pendingRequests.size)
          throw new Error(`Still waiting for ${[...pendingRequests].map(({ url }) => url).join(', ')}`);
        if (Date.now() - lastChangeTime < 100) throw new Error('Still rendering');
      }),
    end: () => void (isRunning = false),
  };
}

declare module 'vitest' {
  interface ProvidedContext {
    platform: PlatformName;
  }
}
