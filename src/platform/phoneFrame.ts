import './browser/allControls';
import { drawPhoneFrame } from './browser/drawPhoneFrame';

// No phone is wider than this. A page inside a frame, such as the phone drawn here, runs at any width.
const MAX_PHONE_WIDTH = 600;

/**
 * In a wide window, draws a phone that contains this same page, and returns true, as the app then runs in there. The
 * iframe gives the app a window the size of a phone, so that modals, scrolling and sizes work as they should.
 */
export function showPhoneFrame(): boolean {
  if (window.parent !== window || window.innerWidth <= MAX_PHONE_WIDTH) return false;
  drawPhoneFrame();
  return true;
}
