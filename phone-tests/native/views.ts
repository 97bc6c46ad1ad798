export const WINDOW = { width: 375, height: 812, scale: 2, fontScale: 1 };
const TEXT_HEIGHT = 20;

/** React's internal record of a component. */
export type Fiber = { return: Fiber | null; ref: { current?: unknown } | null };

export type View = {
  tag: number;
  kind: string;
  props: Record<string, unknown>;
  children: View[];
  fiber: Fiber;
};

export const withDescendants = (view: View): View[] => [view, ...view.children.flatMap(withDescendants)];

const toPoints = (parentSize: number, value: unknown) => {
  if (typeof value === 'number') return value;
  return typeof value === 'string' && value.endsWith('%')
    ? (parseFloat(value) / 100) * parentSize
    : undefined;
};

/**
 * Returns a view's height, or an estimate if it has none: flexible and scrolling views fill the window, and others are
 * as tall as their contents.
 */
function getHeight({ props, kind, children }: View): number {
  const ownHeight = toPoints(WINDOW.height, props.height);
  if (ownHeight !== undefined) return ownHeight;
  if (props.flex || kind.includes('ScrollView')) return WINDOW.height;
  if (!children.length) return TEXT_HEIGHT;
  const heights = children.filter((child) => child.props.position !== 'absolute').map(getHeight);
  return props.flexDirection === 'row'
    ? Math.max(0, ...heights)
    : heights.reduce((sum, height) => sum + height, 0);
}

type Frame = [x: number, y: number, width: number, height: number];
const getFrame = (view: View): Frame => [
  0,
  0,
  toPoints(WINDOW.width, view.props.width) ?? WINDOW.width,
  getHeight(view),
];

export type ViewSystem = ReturnType<typeof createViewSystem>;
type EventHandler = (fiber: Fiber, name: string, event: object) => void;

/** Simulates the native view system, which React Native's real renderer uses to draw the app. */
export function createViewSystem(onDraw: () => void) {
  /** The top-level views of each window, by the window's ID. */
  const windows = new Map<number, View[]>();
  const getViewsIn = (windowId: number) => (windows.get(windowId) ?? []).flatMap(withDescendants);
  const getAllViews = () => [...windows.keys()].flatMap(getViewsIn);
  /** Commands sent by the app to views, such as "focus". */
  const commands: string[] = [];
  let handleEvent: EventHandler = () => {};
  const send = ({ fiber, tag }: View, name: string, event: object) =>
    handleEvent(fiber, name, { target: tag, ...event });

  const reportedSizes = new Map<number, string>();
  function reportSizes() {
    for (const view of getAllViews()) {
      if (!view.props.onLayout) continue;
      const [x, y, width, height] = getFrame(view);
      if (reportedSizes.get(view.tag) === `${width} ${height}`) continue;
      reportedSizes.set(view.tag, `${width} ${height}`);
      send(view, 'topLayout', { layout: { x, y, width, height } });
    }
  }

  type Props = View['props'] | null;
  const withProps = (view: View, props: Props) => ({ ...view, props: { ...view.props, ...props } });
  const uiManager = {
    createNode: (tag: number, kind: string, _windowId: number, props: Props, fiber: Fiber): View => ({
      tag,
      kind,
      props: props ?? {},
      children: [],
      fiber,
    }),
    // The renderer adds the new children one by one.
    cloneNodeWithNewChildren: (view: View) => ({ ...view, children: [] }),
    cloneNodeWithNewChildrenAndProps: (view: View, props: Props) =>
      withProps({ ...view, children: [] }, props),
    cloneNodeWithNewProps: withProps,
    appendChild: (parent: View, child: View) => void parent.children.push(child),
    createChildSet: (): View[] => [],
    appendChildToSet: (views: View[], child: View) => void views.push(child),
    completeRoot: (windowId: number, views: View[]) => {
      windows.set(windowId, views);
      onDraw();
      setTimeout(reportSizes);
    },
    registerEventHandler: (handler: EventHandler) => void (handleEvent = handler),

    measure: (view: View, callback: (...frame: number[]) => void) => callback(...getFrame(view), 0, 0),
    measureInWindow: (view: View, callback: (...frame: Frame) => void) => callback(...getFrame(view)),
    measureLayout: (view: View, _from: View, _fail: unknown, callback: (...frame: Frame) => void) =>
      callback(...getFrame(view)),
    getBoundingClientRect: getFrame,
    linkRootNode: () => null,

    configureNextLayoutAnimation: () => {},
    dispatchCommand: (_view: View, name: string, values: unknown[]) =>
      void commands.push([name, ...values].join(' ')),
    findShadowNodeByTag_DEPRECATED: () => null,
    sendAccessibilityEvent: () => {},
    setIsJSResponder: () => {},
    setNativeProps: () => {},

    unstable_DefaultEventPriority: 32,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => 32,
  };
  return { uiManager, send, getViewsIn, getAllViews, commands };
}
