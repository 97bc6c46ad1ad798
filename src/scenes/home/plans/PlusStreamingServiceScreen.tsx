import { ScreenBackground } from '@/components/page/ScreenBackground';
import { StreamingServicesWidget } from '@/components/service/StreamingServicesWidget';

/** The streaming services on a page of their own. */
export const PlusStreamingServiceScreen = () => (
  <ScreenBackground showSafeArea>
    <StreamingServicesWidget />
  </ScreenBackground>
);
