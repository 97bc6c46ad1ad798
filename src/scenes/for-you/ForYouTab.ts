import { createFeedTab } from '@/components/feed/createFeedTab';
import { ForYouScreen } from './ForYouScreen';

export const ForYouTab = createFeedTab(() => ForYouScreen, 200);
