import { createFeedTab } from '@/components/feed/FeedTab';
import { ForYouScreen } from './ForYouScreen';

export const ForYouTab = createFeedTab(() => ForYouScreen, 200);
