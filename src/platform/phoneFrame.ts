import './browser/initialControls';
import { drawPhoneFrame } from './browser/drawPhoneFrame';

// No phone is wider than this in portrait mode.
const MAX_PHONE_WIDTH = 600;

/**
 * In a wide window, draws a phone that shows this page in an iframe, and returns true. The app then only runs inside
 * the iframe, whose window has the size of a phone.
 */
export function showPhoneFrameIfWide(): boolean {
  if (window.parent !== window || window.innerWidth <= MAX_PHONE_WIDTH) return false;
  drawPhoneFrame();
  return true;
}
