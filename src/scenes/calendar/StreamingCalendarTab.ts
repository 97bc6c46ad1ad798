import { createFeedTab } from '@/components/feed/createFeedTab';
import { StreamingCalendarScreen } from './StreamingCalendarScreen';

export const StreamingCalendarTab = createFeedTab(() => StreamingCalendarScreen, 100);
