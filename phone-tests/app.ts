import { readFileSync } from 'node:fs';
import vm from 'node:vm';
import { expect, vi } from 'vitest';
import { bundleOf } from './buildApp';
import type { Device, PhoneName } from './native/device';
import { createExpo } from './native/expo';
import { createModules, pushClick } from './native/modules';
import { createViews, WINDOW, withDescendants, type Fiber, type View } from './native/views';
import { isField, getScreenReaderStops } from './stops';

type AppModule = Record<string, (...args: unknown[]) => unknown>;
type Navigation = {
  isReady(): boolean;
  canGoBack(): boolean;
  dispatch(action: object): void;
  getRootState(): { routes: { name: string }[] };
};

const textOf = ({ props }: View) => String(props.text);

const scripts = new Map<PhoneName, vm.Script>();
function scriptFor(phone: PhoneName) {
  const known = scripts.get(phone);
  if (known) return known;
  const script = new vm.Script(readFileSync(bundleOf(phone), 'utf8'), { filename: `${phone}.js` });
  scripts.set(phone, script);
  return script;
}

export type App = ReturnType<typeof startApp>;

/**
 * Starts the app like a phone does: its bundle runs in its own context, on top of `native/`. All scripts are the real
 * ones, including those of React Native and the SDKs.
 */
export function startApp(device: Device) {
  /** Errors, and everything logged as an error or a warning. */
  const complaints: string[] = [];
  let isOn = true;
  let lastChange = 0;
  const requests = new Set<{ url: string }>();

  /** Wraps the phone's calls into the app. Errors are recorded, and an app that has ended gets no more calls. */
  const safely =
    <Args extends unknown[]>(call: (...args: Args) => unknown) =>
    (...args: Args): void => {
      try {
        if (isOn) call(...args);
      } catch (error) {
        complaints.push((error as Error).stack ?? String(error));
      }
    };

  const appModules = new Map<string, () => AppModule>();
  const call = safely((module: string, method: string, ...args: unknown[]) =>
    appModules.get(module)!()[method](...args),
  );
  const emit = (event: string, answer?: object) => call('RCTDeviceEventEmitter', 'emit', event, answer);
  const views = createViews(() => (lastChange = Date.now()));

  const world = vm.createContext({
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, module: () => AppModule) => appModules.set(name, module),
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
    nativeModuleProxy: createModules(device, views, emit, () => passTime()),
    expo: createExpo(device, requests, (text) => complaints.push(text)),

    nativeLoggingHook: (text: string, level: number) => void (level > 1 && complaints.push(text)),
    nativePerformanceNow: () => performance.now(),
    setTimeout: (run: () => void, ...more: [number]) => +setTimeout(safely(run), ...more),
    setInterval: (run: () => void, ...more: [number]) => +setInterval(safely(run), ...more),
    requestAnimationFrame: (run: (time: number) => void) =>
      +setTimeout(
        safely(() => run(performance.now())),
        1000 / 60,
      ),
    clearTimeout,
    clearInterval,
    cancelAnimationFrame: clearTimeout,
    TextEncoder,
  });
  /** Moves the app's clock by a minute, as if the user had been in another app. */
  const passTime = () =>
    vm.runInContext('{ const now = Date.now; Date.now = () => now() + 60000; }', world) as void;
  scriptFor(device.name).runInContext(world);
  let windows = 0;
  const openWindow = () =>
    call('AppRegistry', 'runApplication', 'main', { rootTag: ++windows, initialProps: {} });
  openWindow();

  /** The open pages of the newest window. The last one is in front. */
  const pages = (): View[] =>
    views.allIn(windows).find(({ kind }) => kind === 'RNSScreenContainer')?.children ?? [];

  /** Returns React Navigation's own object for the pages. */
  function navigation(): Navigation {
    for (let fiber: Fiber | null | undefined = pages().at(-1)?.fiber; fiber; fiber = fiber.return) {
      const held = fiber.ref?.current as Partial<Navigation> | undefined;
      if (held?.isReady && held.dispatch) return held as Navigation;
    }
    throw new Error('The app has no pages yet');
  }

  const inFront = () => pages().slice(-1).flatMap(withDescendants);
  const allOf = (kind: string) => inFront().filter((view) => view.kind === kind);

  return {
    complaints,
    texts: () => allOf('RCTRawText').map(textOf),
    /** All text in the window, including what covers the front page. */
    allTexts: () =>
      views
        .allIn(windows)
        .filter(({ kind }) => kind === 'RCTRawText')
        .map(textOf),
    /** Where a screen reader stops on the front page, in order, such as "button See All". */
    stops: () => getScreenReaderStops(pages().at(-1)!, device.name),
    fields: () => inFront().filter(isField),
    webPages: () => allOf('RNCWebView').map(({ props }) => props.newSource),
    videos: () => allOf('RCTVideo').map(({ props }) => props.src),
    /** Reports that the page's video has loaded, with its duration in seconds. */
    loadVideo: (duration: number) =>
      safely(views.send)(allOf('RCTVideo').at(-1)!, 'topVideoLoad', {
        duration,
        currentTime: 0,
        audioTracks: [],
        textTracks: [],
        naturalSize: { width: 16, height: 9, orientation: 'landscape' },
      }),
    /** Moves a slider like a screen reader. Returns a function that reads its value. */
    adjust: (name: string, actionName: 'increment' | 'decrement') => {
      const bar = () => inFront().find(({ props }) => props.accessibilityLabel === name)!;
      safely(views.send)(bar(), 'topAccessibilityAction', { actionName });
      return () => bar().props.accessibilityValue;
    },

    /** The names of the open pages. The last one is in front. */
    openPages: () =>
      navigation()
        .getRootState()
        .routes.map(({ name }) => name),
    openPage: (name: string, params?: object) => {
      navigation().dispatch({ type: 'PUSH', payload: { name, params } });
      lastChange = Date.now();
    },
    /** Goes back to the first page. */
    closePages: async () => {
      if (navigation().canGoBack()) navigation().dispatch({ type: 'POP_TO_TOP' });
      await vi.waitFor(() => expect(pages()).toHaveLength(1), 60_000);
    },
    /** Taps a text, or the view with this label. Without `pageX`, the tap always counts, however quick. */
    tap: (text: string, { pageX = 0, timestamp = Date.now() } = {}) => {
      const view = inFront().findLast(
        ({ props, children }) =>
          props.accessibilityLabel === text || children.some((child) => child.props.text === text),
      )!;
      const touch = { identifier: 0, target: view.tag, pageX, pageY: 0, timestamp };
      const send = safely(views.send);
      send(view, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
      send(view, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
    },
    /** Fills in the field with this label or placeholder, and resolves when it shows the text. */
    type: async (name: string, text: string) => {
      const isNamed = ({ props }: View) => [props.accessibilityLabel, props.placeholder].includes(name);
      const { tag } = inFront().findLast((view) => isField(view) && isNamed(view))!;
      const field = () => inFront().find((view) => view.tag === tag)!;
      safely(views.send)(field(), 'topFocus', {});
      safely(views.send)(field(), 'topChange', { text, eventCount: 1 });
      await vi.waitFor(() => expect(field().props.text).toBe(text), 60_000);
    },
    /** Reports new sizes, as when the phone is rotated or folded, or shows two apps side by side. */
    changeSizes: (sizes: { window?: object; screen?: object }) =>
      emit('didUpdateDimensions', {
        window: { ...WINDOW, ...sizes.window },
        screen: { ...WINDOW, ...sizes.screen },
      }),
    pressBackKey: () => emit('hardwareBackPress'),
    /** Android may close the app's window but keep its JavaScript running, which then serves the next window. */
    closeWindow: async (window = windows) => {
      safely(world.RN$stopSurface)(window);
      await vi.waitFor(() => expect(views.allIn(window)).toHaveLength(0), 60_000);
    },
    openWindow,
    openLink: (url: string) => emit('url', { url }),
    tapPush: (link: string) => emit('MoEPushClicked', pushClick(link)),

    /** Resolves when all requests are answered and rendering has settled. */
    settle: () =>
      vi.waitFor(() => {
        if (requests.size)
          throw new Error(`Still asks for ${[...requests].map(({ url }) => url).join(', ')}`);
        if (Date.now() - lastChange < 100) throw new Error('Still draws');
      }, 60_000),
    end: () => void (isOn = false),
  };
}

declare module 'vitest' {
  interface ProvidedContext {
    phone: PhoneName;
  }
}
