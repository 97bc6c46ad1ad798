// Loads the modules whose controls `window.device` should have from the start. Others, such as `streams`, are added
// when the app loads their modules.
import '../alert';
import '../backKey';
import '../video/cast';
import '../inAppBrowser';
import '../links';
import '../mail';
import '../analytics/moEngage';
import '../network';
import '../orientation';
import '../share';
import '../smsReader';
import '../speech';
import '../statusBar';
import '../storeReview';
import './analyticsLog';
import './foreground';
import './notification';
import './permissionPrompt';
import './sampleYouTube';
