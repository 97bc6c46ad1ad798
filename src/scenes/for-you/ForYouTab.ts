import { createFeedTab } from '@/components/feed/createFeedTab';
import { ForYouScreen } from './ForYouScreen';

/** How long the tab shows only a skeleton before it loads the feed, in milliseconds. */
const FEED_DELAY = 200;

export const ForYouTab = createFeedTab(() => ForYouScreen, FEED_DELAY);
