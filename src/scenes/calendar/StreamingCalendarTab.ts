import { createFeedTab } from '@/components/feed/createFeedTab';
import { StreamingCalendarScreen } from './StreamingCalendarScreen';

/** How long the tab shows a skeleton before it loads the feed, in milliseconds. */
const FEED_DELAY = 100;

export const StreamingCalendarTab = createFeedTab(() => StreamingCalendarScreen, FEED_DELAY);
