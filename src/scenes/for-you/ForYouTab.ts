import { createFeedTab } from '@/components/feed/createFeedTab';
import { ForYouScreen } from './ForYouScreen';

/** How long the tab shows its skeleton first, in milliseconds. */
const FEED_DELAY = 200;

export const ForYouTab = createFeedTab(() => ForYouScreen, FEED_DELAY);
