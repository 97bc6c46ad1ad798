// On phones, this module loads the gesture library. Browsers don't need it, but they need a fix for clicks.
import './browser/redirectClicks';
