import { ScreenBackground } from '@/components/ScreenBackground';
import { StreamingServicesWidget } from '@/components/StreamingServicesWidget';

/** The streaming services on a page of their own. */
export const PlusStreamingServiceScreen = () => (
  <ScreenBackground showSafeArea>
    <StreamingServicesWidget />
  </ScreenBackground>
);
