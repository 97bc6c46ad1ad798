import './browser/allControls';
import { drawPhoneFrame } from './browser/drawPhoneFrame';

// Wider than this is no phone. A page inside another one, as the frame's own phone is, takes it as it comes.
const WIDEST_PHONE = 600;

/**
 * In a wide window, draws a phone that holds this same page, and answers true: the app then runs in there.
 * A page of its own is what gives the app a phone's window, with modals, scrolling and sizes as they should be.
 */
export function showPhoneFrame(): boolean {
  if (window.parent !== window || window.innerWidth <= WIDEST_PHONE) return false;
  drawPhoneFrame();
  return true;
}
