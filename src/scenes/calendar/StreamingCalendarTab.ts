import { createFeedTab } from '@/components/feed/createFeedTab';
import { StreamingCalendarScreen } from './StreamingCalendarScreen';

/** How long the tab shows its skeleton first, in milliseconds. */
const FEED_DELAY = 100;

export const StreamingCalendarTab = createFeedTab(() => StreamingCalendarScreen, FEED_DELAY);
