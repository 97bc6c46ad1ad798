import './browser/initialControls';
import { connectBackButton } from './browser/connectBackButton';
import { drawPhoneFrame } from './browser/drawPhoneFrame';

// No phone is wider than this in portrait mode.
const MAX_PHONE_WIDTH = 600;

/**
 * In a wide window, draws a phone that shows this page in an iframe, and returns true. The app then only runs inside
 * the iframe, whose window has the size of a phone. A narrow window is the phone itself.
 */
export function showPhoneFrameIfWide(): boolean {
  if (window.parent !== window) return false;
  if (window.innerWidth <= MAX_PHONE_WIDTH) {
    connectBackButton(() => window);
    return false;
  }
  drawPhoneFrame();
  return true;
}
