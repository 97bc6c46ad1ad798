import { createFeedTab } from '@/components/feed/createFeedTab';
import { StreamingCalendarScreen } from './StreamingCalendarScreen';

/** In milliseconds. */
const FEED_DELAY = 100;

export const StreamingCalendarTab = createFeedTab(() => StreamingCalendarScreen, FEED_DELAY);
