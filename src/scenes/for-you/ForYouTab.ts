import { feedTab } from '@/components/feed/FeedTab';

// eslint-disable-next-line @typescript-eslint/no-require-imports -- loads once the outline of the page is seen
export const ForYouTab = feedTab(() => require('./ForYouScreen').ForYouScreen, 200);
