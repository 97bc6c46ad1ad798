import { loadFonts } from '../loadFonts';
import { createControlBar } from './controlBar';
import type { DeviceControls } from './device';
import { scrollByDragging } from './scrollByDragging';
import { element } from './sheet';
import { onMessage } from './sampleMessages';

const WIDTH = 375;
const HEIGHT = 812;
const EDGE = 12;
const BAR_WIDTH = 168;
const GAP = 28;
const STATUS_HEIGHT = 28;

const STYLES = `
body { margin: 0; height: 100vh; overflow: hidden; color: #d6c6f4; font: 400 13px/18px 'IBMPlexSans-Regular', system-ui, sans-serif;
  background: radial-gradient(60% 70% at 72% 12%, #3a1a6b66, transparent), radial-gradient(50% 60% at 20% 90%, #fd437622, transparent), #0b0518; }
.stage { position: absolute; left: 50%; top: 50%; display: flex; align-items: center; gap: ${GAP}px; }
.phone { position: relative; padding: ${EDGE}px; border-radius: 54px; background: #1a1622;
  box-shadow: 0 0 0 2px #3b3448, 0 0 0 3px #000, 0 40px 90px #000a; transition: width .25s, height .25s; }
.phone iframe { display: block; width: 100%; height: 100%; border: 0; border-radius: 42px; background: #100721; }
/* Over the edge of the screen, where what lies under a sheet would shine through. */
.phone::after { content: ''; position: absolute; inset: 0; border: ${EDGE + 1}px solid #1a1622; border-radius: 54px; pointer-events: none; }
.phone .status { position: absolute; inset: ${EDGE}px ${EDGE}px auto; display: flex; justify-content: space-between; align-items: center;
  height: ${STATUS_HEIGHT}px; padding: 0 26px; color: #fff; font-weight: 600; font-size: 12px; pointer-events: none; }
.phone .status[hidden] { display: none; }
.phone .status i { position: absolute; left: 50%; top: 8px; width: 12px; height: 12px; margin-left: -6px; border-radius: 6px; background: #000; }
.bar { z-index: 1; width: ${BAR_WIDTH}px; }
.bar h1 { margin: 0 0 20px; padding-left: 10px; color: #fff; font: 22px/28px 'Montserrat-ExtraBold', system-ui, sans-serif; letter-spacing: .2px; }
.bar button { display: flex; align-items: center; gap: 10px; width: 100%; padding: 9px 10px; border: 0; border-radius: 10px;
  background: none; color: inherit; font: inherit; text-align: left; cursor: pointer; }
.bar button:hover, .bar button:focus-visible { background: #ffffff14; color: #fff; outline: 0; }
.bar button[aria-pressed=true] { color: #fd4376; }
.bar svg { width: 18px; height: 18px; fill: none; stroke: currentColor; stroke-width: 1.8; stroke-linecap: round; stroke-linejoin: round; }
.bar form { margin-top: 14px; padding-top: 14px; border-top: 1px solid #ffffff1a; }
.bar input { box-sizing: border-box; width: 100%; margin-bottom: 6px; padding: 9px 10px; border: 1px solid #ffffff26; border-radius: 10px;
  background: #ffffff0a; color: #fff; font: inherit; }`;

// Browsers have no notch or status bar, so this adds the space for one wherever the app uses the safe area.
const SAFE_AREA = `[style*="safe-area-inset-top"] { padding-top: var(--phone-status) !important; }`;

/** Draws the phone in the middle of the window, with its controls beside it. */
export function drawPhoneFrame(): void {
  document.title = 'Strimzo';
  void loadFonts();
  const screen = element('iframe', { src: window.location.href, title: 'Strimzo' });
  const phone = element('div', { className: 'phone' });
  const status = statusStrip();
  phone.append(screen, status);
  const stage = element('div', { className: 'stage' });
  const { bar, showOffline } = createControlBar(() => inside().device);
  stage.append(phone, bar);
  document.head.append(element('style', { textContent: STYLES }));
  document.body.replaceChildren(stage);

  // The page around the phone stays online, even if the phone starts offline.
  window.device.network.set('wifi');
  const inside = () => screen.contentWindow as Window;
  Object.defineProperty(window, 'device', { get: () => inside().device });
  takeBackButton(inside);

  const arrange = () => {
    // Empty until the page in the phone has loaded.
    const { network, orientation, statusBar }: Partial<DeviceControls> = inside().device ?? {};
    const isOffline = network?.type() === 'none';
    showOffline(isOffline);
    status.lastChild!.textContent = isOffline ? '' : '5G';
    const isTurned = orientation?.locked() === 'landscape';
    const [width, height] = isTurned ? [HEIGHT, WIDTH] : [WIDTH, HEIGHT];
    phone.style.width = `${width}px`;
    phone.style.height = `${height}px`;
    status.hidden = isTurned || !!statusBar?.isHidden;
    inside().document?.documentElement?.style.setProperty(
      '--phone-status',
      `${status.hidden ? 0 : STATUS_HEIGHT}px`,
    );
    // The phone's own screens are dark at the top, whatever the app shows below them.
    const isWhite =
      statusBar?.content === 'dark' && !inside().document.querySelector('.phone-home, .phone-page');
    status.style.color = isWhite ? '#000' : '#fff';
    const wholeWidth = width + 2 * EDGE + GAP + BAR_WIDTH + 40;
    const scale = Math.min(1, window.innerWidth / wholeWidth, window.innerHeight / (height + 2 * EDGE + 24));
    stage.style.transform = `translate(-50%, -50%) scale(${scale})`;
  };
  arrange();
  void onMessage(({ to, text }) =>
    to.includes('@') ? inside().device.notifications.show('Mail', text) : inside().device.sms.deliver(text),
  );
  window.addEventListener('resize', arrange);
  screen.addEventListener('load', () => {
    arrange();
    inside().addEventListener('phonechange', arrange);
    new MutationObserver(arrange).observe(inside().document.body, { childList: true });
    inside().document.head.append(element('style', { textContent: SAFE_AREA }));
    scrollByDragging(inside().document);
    screen.focus();
  });
}

/** The browser's back button acts as the phone's back key, until the user leaves the app. */
function takeBackButton(phone: () => Window): void {
  if (!history.state) history.pushState('in the app', '');
  window.addEventListener('popstate', () => {
    if (history.state) return;
    if (phone().document.querySelector('.phone-home')) return history.back();
    phone().device.backKey.press();
    history.forward();
  });
}

function statusStrip(): HTMLElement {
  const time = element('span');
  const tick = () => {
    time.textContent = new Date().toLocaleTimeString('en-IN', {
      hour: '2-digit',
      minute: '2-digit',
      hour12: false,
    });
  };
  tick();
  setInterval(tick, 10_000);
  const strip = element('div', { className: 'status', ariaHidden: 'true' });
  strip.append(time, element('i'), '');
  return strip;
}
