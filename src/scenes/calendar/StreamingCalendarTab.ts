import { feedTab } from '@/components/feed/FeedTab';
import { StreamingCalendarScreen } from './StreamingCalendarScreen';

export const StreamingCalendarTab = feedTab(() => StreamingCalendarScreen, 100);
