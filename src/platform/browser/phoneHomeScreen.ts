import { IMAGES } from '@/theme/images';
import { createHtmlElement } from './sheet';

const STYLES = `
.phone-home { position: fixed; inset: 0; z-index: 10001; display: flex; flex-direction: column; align-items: center;
  padding: 128px 24px 48px; box-sizing: border-box; color: #fff; font: 300 64px/72px Roboto, 'IBMPlexSans-Regular', system-ui, sans-serif;
  background: radial-gradient(120% 70% at 80% 0, #5a2a8c, transparent), linear-gradient(#2a1450, #0a0416);
  animation: phone-home-in .2s ease-out; }
.phone-home small { font-size: 16px; line-height: 24px; font-weight: 400; opacity: .8; }
.phone-home button { margin-top: auto; padding: 0; border: 0; background: none; color: #fff; cursor: pointer;
  font: 400 13px/20px Roboto, 'IBMPlexSans-Regular', system-ui, sans-serif; }
.phone-home b { display: block; width: 64px; height: 64px; margin: 0 auto 6px; border-radius: 20px;
  background: #331877 center / 38px no-repeat; }
@keyframes phone-home-in { from { transform: scale(1.06); opacity: 0; } }`;

/** Returns the function that removes the home screen. */
export function showPhoneHomeScreen(openApp: () => void): () => void {
  const now = new Date();
  const appButton = createHtmlElement('button', {
    type: 'button',
    ariaLabel: 'Open Strimzo',
    onclick: openApp,
  });
  const icon = createHtmlElement('b');
  icon.style.backgroundImage = `url(${(IMAGES.homeLogo as { uri?: string }).uri})`;
  appButton.append(icon, 'Strimzo');
  const screen = createHtmlElement('main', { className: 'phone-home', ariaLabel: 'Home screen' });
  screen.append(
    createHtmlElement('style', { textContent: STYLES }),
    now.toLocaleTimeString('en-IN', { hour: '2-digit', minute: '2-digit', hour12: false }),
    createHtmlElement('small', {
      textContent: now.toLocaleDateString('en-IN', { weekday: 'long', day: 'numeric', month: 'long' }),
    }),
    appButton,
  );
  document.body.append(screen);
  return () => screen.remove();
}
