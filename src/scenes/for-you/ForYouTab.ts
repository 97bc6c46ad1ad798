import { feedTab } from '@/components/feed/FeedTab';
import { ForYouScreen } from './ForYouScreen';

export const ForYouTab = feedTab(() => ForYouScreen, 200);
