// The phone version loads the library for swipe gestures, which browsers don't need.
import './browser/redirectClicks';
