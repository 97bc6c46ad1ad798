import { loadFonts } from '../loadFonts';
import { connectBackButton } from './connectBackButton';
import { createControlBar } from './controlBar';
import type { DeviceControls } from './device';
import { enableDragScrolling } from './enableDragScrolling';
import { createHtmlElement } from './sheet';
import { watchSampleMessages } from './sampleMessages';

const SCREEN_WIDTH = 375;
const SCREEN_HEIGHT = 812;
const BEZEL = 12;
const CONTROL_BAR_WIDTH = 168;
const GAP = 28;
const STATUS_BAR_HEIGHT = 28;

const STYLES = `
body { margin: 0; height: 100vh; overflow: hidden; color: #d6c6f4; font: 400 13px/18px 'IBMPlexSans-Regular', system-ui, sans-serif;
  background: radial-gradient(60% 70% at 72% 12%, #3a1a6b66, transparent), radial-gradient(50% 60% at 20% 90%, #fd437622, transparent), #0b0518; }
.stage { position: absolute; left: 50%; top: 50%; display: flex; align-items: center; gap: ${GAP}px; }
.phone { position: relative; padding: ${BEZEL}px; border-radius: 54px; background: #1a1622;
  box-shadow: 0 0 0 2px #3b3448, 0 0 0 3px #000, 0 40px 90px #000a; transition: width .25s, height .25s; }
.phone iframe { display: block; width: 100%; height: 100%; border: 0; border-radius: 42px; background: #100721; }
/* Overlaps the screen by a pixel. Otherwise, the app underneath a sheet would show along the edge. */
.phone::after { content: ''; position: absolute; inset: 0; border: ${BEZEL + 1}px solid #1a1622; border-radius: 54px; pointer-events: none; }
.phone .status { position: absolute; inset: ${BEZEL}px ${BEZEL}px auto; display: flex; justify-content: space-between; align-items: center;
  height: ${STATUS_BAR_HEIGHT}px; padding: 0 26px; color: #fff; font-weight: 600; font-size: 12px; pointer-events: none; }
.phone .status[hidden] { display: none; }
.phone .status i { position: absolute; left: 50%; top: 8px; width: 12px; height: 12px; margin-left: -6px; border-radius: 6px; background: #000; }
.bar { z-index: 1; width: ${CONTROL_BAR_WIDTH}px; }
.bar h1 { margin: 0 0 20px; padding-left: 10px; color: #fff; font: 22px/28px 'Montserrat-ExtraBold', system-ui, sans-serif; letter-spacing: .2px; }
.bar button { display: flex; align-items: center; gap: 10px; width: 100%; padding: 9px 10px; border: 0; border-radius: 10px;
  background: none; color: inherit; font: inherit; text-align: left; cursor: pointer; }
.bar button:hover, .bar button:focus-visible { background: #ffffff14; color: #fff; outline: 0; }
.bar button[aria-pressed=true] { color: #fd4376; }
.bar svg { width: 18px; height: 18px; fill: none; stroke: currentColor; stroke-width: 1.8; stroke-linecap: round; stroke-linejoin: round; }
.bar form { margin-top: 14px; padding-top: 14px; border-top: 1px solid #ffffff1a; }
.bar input { box-sizing: border-box; width: 100%; margin-bottom: 6px; padding: 9px 10px; border: 1px solid #ffffff26; border-radius: 10px;
  background: #ffffff0a; color: #fff; font: inherit; }`;

// Browsers have no status bar, so this adds space for one wherever the app uses the safe area.
const SAFE_AREA_STYLES = `[style*="safe-area-inset-top"] { padding-top: var(--phone-status) !important; }`;

export function drawPhoneFrame(): void {
  document.title = 'Strimzo';
  void loadFonts();
  const screen = createHtmlElement('iframe', { src: window.location.href, title: 'Strimzo' });
  const phoneElement = createHtmlElement('div', { className: 'phone' });
  const statusBarElement = createStatusBar();
  phoneElement.append(screen, statusBarElement);
  const stage = createHtmlElement('div', { className: 'stage' });
  const { bar, updateOfflineButton } = createControlBar(() => getPhoneWindow().device);
  stage.append(phoneElement, bar);
  document.head.append(createHtmlElement('style', { textContent: STYLES }));
  document.body.replaceChildren(stage);

  // This page also reads `?network=none`, but only the phone inside it should be offline.
  window.device.network.set('wifi');
  const getPhoneWindow = () => screen.contentWindow as Window;
  Object.defineProperty(window, 'device', { get: () => getPhoneWindow().device });
  connectBackButton(getPhoneWindow);

  const updateFrame = () => {
    // `device` is undefined until the page in the phone has loaded.
    const { network, orientation, statusBar }: Partial<DeviceControls> = getPhoneWindow().device ?? {};
    const isOffline = network?.type() === 'none';
    updateOfflineButton(isOffline);
    statusBarElement.lastChild!.textContent = isOffline ? '' : '5G';
    const isLandscape = orientation?.locked() === 'landscape';
    const [width, height] = isLandscape ? [SCREEN_HEIGHT, SCREEN_WIDTH] : [SCREEN_WIDTH, SCREEN_HEIGHT];
    phoneElement.style.width = `${width}px`;
    phoneElement.style.height = `${height}px`;
    statusBarElement.hidden = isLandscape || !!statusBar?.isHidden;
    getPhoneWindow().document?.documentElement?.style.setProperty(
      '--phone-status',
      `${statusBarElement.hidden ? 0 : STATUS_BAR_HEIGHT}px`,
    );
    // The app may have set dark text, but the phone's own screens on top of it have a dark background.
    const needsDarkText =
      statusBar?.content === 'dark' && !getPhoneWindow().document.querySelector('.phone-home, .phone-page');
    statusBarElement.style.color = needsDarkText ? '#000' : '#fff';
    const totalWidth = width + 2 * BEZEL + GAP + CONTROL_BAR_WIDTH + 40;
    const scale = Math.min(1, window.innerWidth / totalWidth, window.innerHeight / (height + 2 * BEZEL + 24));
    stage.style.transform = `translate(-50%, -50%) scale(${scale})`;
  };
  updateFrame();
  void watchSampleMessages(({ to, text }) =>
    to.includes('@')
      ? getPhoneWindow().device.notifications.show('Mail', text)
      : getPhoneWindow().device.sms.deliver(text),
  );
  window.addEventListener('resize', updateFrame);
  screen.addEventListener('load', () => {
    updateFrame();
    getPhoneWindow().addEventListener('phonechange', updateFrame);
    new MutationObserver(updateFrame).observe(getPhoneWindow().document.body, { childList: true });
    getPhoneWindow().document.head.append(createHtmlElement('style', { textContent: SAFE_AREA_STYLES }));
    enableDragScrolling(getPhoneWindow().document);
    screen.focus();
  });
}

function createStatusBar(): HTMLElement {
  const time = createHtmlElement('span');
  const updateTime = () => {
    time.textContent = new Date().toLocaleTimeString('en-IN', {
      hour: '2-digit',
      minute: '2-digit',
      hour12: false,
    });
  };
  updateTime();
  setInterval(updateTime, 10_000);
  const statusBar = createHtmlElement('div', { className: 'status', ariaHidden: 'true' });
  // The `i` is the camera. `updateFrame` replaces the empty text with the connection type.
  statusBar.append(time, createHtmlElement('i'), '');
  return statusBar;
}
