import { createFeedTab } from '@/components/feed/createFeedTab';
import { ForYouScreen } from './ForYouScreen';

/** In milliseconds. */
const FEED_DELAY = 200;

export const ForYouTab = createFeedTab(() => ForYouScreen, FEED_DELAY);
