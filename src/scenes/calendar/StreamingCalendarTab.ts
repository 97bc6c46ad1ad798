import { createFeedTab } from '@/components/feed/FeedTab';
import { StreamingCalendarScreen } from './StreamingCalendarScreen';

export const StreamingCalendarTab = createFeedTab(() => StreamingCalendarScreen, 100);
