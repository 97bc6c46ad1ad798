import './browser/allControls';
import { drawPhoneFrame } from './browser/drawPhoneFrame';

// No phone is wider than this.
const MAX_PHONE_WIDTH = 600;

/**
 * In a wide window, draws a phone that shows this page in an iframe, and returns true. The app then only runs inside
 * the iframe, whose window has the size of a phone.
 */
export function showPhoneFrame(): boolean {
  if (window.parent !== window || window.innerWidth <= MAX_PHONE_WIDTH) return false;
  drawPhoneFrame();
  return true;
}
