import { feedTab } from '@/components/feed/FeedTab';

// eslint-disable-next-line @typescript-eslint/no-require-imports -- loads once the outline of the page is seen
export const CalendarTab = feedTab(() => require('./CalendarScreen').CalendarScreen, 100);
