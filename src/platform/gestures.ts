// Phones load a library for swipe gestures here. Browsers don't need it, but they need a fix for clicks.
import './browser/redirectClicks';
