import { PageContainer } from '@/components/page/PageContainer';
import { StreamingServicesWidget } from '@/components/service/StreamingServicesWidget';

/** The streaming services from Home, on a page of their own. */
export const PlusStreamingServiceScreen = () => (
  <PageContainer title="Streaming Services" translucent>
    <StreamingServicesWidget />
  </PageContainer>
);
